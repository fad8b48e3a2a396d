#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// A line of a cutscene, typed beside its speaker.
class StoryTalkPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a map with "dialogID" and "isSelf"

    Ref<Widget> objContent;
    Ref<Label> labelNpcName, labelTalkContent;
    Ref<Sprite> modelTran;

private:
    void ShowDialog(int32_t dialogID, bool isSelf);
    void slideIn();
    void showSpeaker(int32_t modelID, bool isSelf);
    void SetTalkContent(const Text& words);
    Routine AutoShowTalkContent(Text words);

    RoutineSlot autoShowCor{this};
};

// What the narrator says; one narration is a poem, with a label for each line.
class StoryNarrationPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the narration's id

    Ref<Label> labelTalkContent;
    Ref<Grid> poetryTrans;
    List<Ref<Node>> poetryObjects;  // the children of the panel that are shown for a poem

private:
    void ShowDialog(int32_t narrationID);
    void showPoem(const Text& poem);
};

// Covers the picture of a cutscene. A curve says how much, from its start to its end.
class StoryFadePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a map with "curve" and "duration"

    Ref<Sprite> bg_spr;

protected:
    void onFrame() override;

private:
    void cover();

    Ref<Curve> curve;
    float curveTime = 0, duration = 0;
};

// The portrait of a boss, which slides in.
class StoryBossPicturePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the picture's id

    Ref<TextureWidget> picture_tex;

private:
    void ShowBossPicture(int32_t pictureID);
};

class StorySkipPanelData : public Component {
public:
    void BgClick();

    Ref<Sprite> bg_btn;
};
