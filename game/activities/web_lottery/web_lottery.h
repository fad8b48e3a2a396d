#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

// The wheel of the operator's lottery. The operator's web service draws, and the game server gives
// the prize once the wheel has stopped.
class ChouJiangPanel : public CustomBehavior {
public:
    void OnChouJiangClick();
    void OnHelpClick();
    void OnQueDing();
    void OnFenxiang();  // scripts do the sharing, and then call shareCallBack
    void shareCallBack(bool successful);
    void Close();

    Ref<Node> mContent;  // hidden until the prizes' picture has come
    Ref<TextureWidget> mRewardTexture;
    // mRightUpText tells what everybody has won, mRightDownText what the player has won.
    Ref<Label> mCountText, mShareText, mRightUpText, mRightDownText;
    Ref<Node> mShareButton, mPointer, mJieGuo;
    Ref<Node> mItem;
    List<Ref<Sprite>> mDengList1, mDengList2;  // lamps that blink in turns

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    void onTalk(const ValueMap& talk);
    void open(const List<Text>& news);
    void StartOk();
    Routine blink();
    Routine reload();
    void loadWins();
    void ownWins(const Value& reply);
    void drawn(const Value& reply);
    void fail(const Text& notice);
    void stopAtPrize();
    void ShowPrize(const List<Text>& prize);

    bool running = false;  // from the tap until the prize or a refusal comes
    Text mShareEvent;
    RoutineSlot lamps{this}, reloading{this}, turning{this};
};
