#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"

// A banner that shows the game's broadcasts, a line at a time, and ends after the last.
class ActivityTips : public Component, public Listener {
public:
    void AddAcitivityTips(const Text& text);
    void SetContentY(int32_t y);
    void CloseActivity();
    void OnBgClick();
    void OnButtonClick();

    void ShowAcitivityTips(const Text& text);
    static Text TipStringFilter(Text text);  // turns the server's markup into that of labels
    Text ParseMsg(const Text& text);         // the link in the text goes to the button
    static Text GetButtonEvent(const Text& tag);
    Routine DelayToShow(Ref<Label> line, int32_t slide);
    Routine MoveLeftImpl(Ref<Node> line);
    void TryNextMsg(float delay);
    Routine DelayToClose(float delay);

    Ref<Node> content;
    Ref<Label> label;  // the first line, and the blueprint of the others
    Ref<Node> objButton;

    List<Text> messages;  // the texts that wait, the oldest first
    Ref<Node> curShowLabGo;
    bool isMoveEnd = false;  // the line on show has had its time
    float leftMoveLength = 0;
    Text buttonEvent;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void findPlace();
    void pushOut(const Ref<Node>& line);

    RoutineSlot moveLeftCor{this}, delayCloseCor{this};
};
