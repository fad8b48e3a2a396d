#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace MarrySystem {
struct S_C_WeddingCardPanel;
}
namespace engine {
class TextureWidget;
}
class UI3DModel;

// The groom or the bride on the invitation, as a figure dressed for the wedding.
class WeddingPartner : public Component {
public:
    struct Person {
        Text name, mate;
        int32_t cloth, job, gender, title;
    };
    void show(const Person& person);

    Ref<Sprite> model_spr;
    Ref<TextureWidget> title_tex;
    Ref<Label> titleName_lbl, name_lbl, nickName_lbl;

protected:
    void onCreate() override;

private:
    Ref<UI3DModel> figure;
};

// The invitation to a wedding. It tells whose wedding it is and when, and takes the player there.
class MarryWeddingNotifyPanelData : public CustomBehavior {
public:
    void CloseClick();
    void HelpClick();
    void GotoClick();

    Ref<WeddingPartner> husband, wife;
    Ref<Label> date_lbl, kind_lbl, time_lbl, countdown_lbl;
    Ref<Grid> rewardItem_grid;

protected:
    void onCreate() override;

private:
    void UpdateWeddingNotifyData(const Ref<MarrySystem::S_C_WeddingCardPanel>& card);

    CountdownSlot beginning{this};
    AnswerSlot going;
};
