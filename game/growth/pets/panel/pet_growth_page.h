#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "growth/pets/pet_rules.h"
#include "ui/kit/effect_slot.h"

namespace Slave {
struct S_C_ResSlaveFeedResult;
struct S_C_ResSlaveUpLevelResult;
struct sSlaveAttrInfo;
}
namespace engine {
class Grid;
class ScrollView;
}
class RunningBar;
class petAttriItemData;

// The page on which a pet grows, either from level to level or by training from star to star. It
// shows the pet's attributes and what they gain.
class PetGrowthPage : public BQBaseData {
public:
    void show(const Ref<LogicLibrary::PetData>& shown, bool trains);
    void GrowClick();        // grows once; with much food for training, it asks how often
    void GotoButtonClick();  // opens the dungeons where food is won

    Ref<ScrollView> attri_sv;
    Ref<Grid> attri_grid;
    Ref<petAttriItemData> attriItem_pref;

    Ref<Node> levelHead, starHead;
    Ref<Label> level_lbl, trainQuality_lbl;
    List<Ref<Sprite>> starList;
    Ref<RunningBar> bar;
    Ref<Label> points_lbl, consume_lbl;
    Ref<Sprite> grow_btn;
    Ref<Node> consumeItem_tf, goto_btn, growRed_go, full_go;
    Ref<Label> grow_lbl;

protected:
    void onCreate() override;

private:
    using Gains = List<Ref<Slave::sSlaveAttrInfo>>;

    std::optional<petRules::Step> nextStep() const;
    void ShowAttributeData();
    void showStep(bool runs, bool isOverEnd = false);
    void showGains(const Gains& gains);
    void chooseTimes(const petRules::Step& step, int32_t most);

    bool isShown(int32_t petID) const;
    void UpdateLevelData(const Ref<Slave::S_C_ResSlaveUpLevelResult>& result);
    void UpdateTrainData(const Ref<Slave::S_C_ResSlaveFeedResult>& result);
    void showAnew();
    void redrawSoon();
    void refresh();
    Text GetZizhiByQuality(int32_t quality) const;

    Ref<LogicLibrary::PetData> pet;
    bool isTraining = false;
    EffectSlot breakGlow{this};  // while a break-through is due
    RefreshSlot redraw{this, &PetGrowthPage::refresh};
};
