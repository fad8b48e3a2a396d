#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "growth/systems/growth_system.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace funcsystem {
struct SystemAttNtfy;
struct funcsystem;
}
class AttributeRow;
class BlessingBar;
class GrowthBreak;
class GrowthLook;
class GrowthSkills;
class GrowthSlots;
class PubPowerData;
class SoulItemData;
class ZZDAttributeData;
struct PlayerSystemDef;

// The page on which a growth system advances from star to star and from grade to grade. All systems
// share it; the layout of each says which parts it has.
class GrowthSystemData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Init(const Value& param) override;  // param: 1 also opens the equipment

    void JJClick();         // advances once
    void AutoJJClick();     // advances again and again
    void UseMoneyClick();   // lets money make up for missing material
    void UpOneStarClick();  // wins whole stars with an item
    void ZZClick();         // shows the elixirs
    void HelpClick();

    void SendMsg(int32_t msgid, const Text& data);
    bool AutoJJ() const;
    void setAutoJJ(bool isOn);

    const GrowthSystem& system() const;  // the system of its tab, or else the one of its class
    int32_t GetIntType() const;
    Text GetLuaName() const;
    bool isFullLevel() const;
    virtual bool isBreakDue() const;  // the last star is full; only a break-through leads on

    static Ref<PlayerSystemDef> GetPlayerSystemMattri(int32_t id);  // none for an unknown stage
    // For scripts. Returns the stage's features, or 0 for an unknown stage.
    static int32_t GetCurFeature(int32_t id);
    static int32_t GetNextFeature(int32_t id);  // for scripts: the features of the next grade

    Ref<PlayerSystemDef> def;           // the present stage; none before the server has told
    Ref<funcsystem::funcsystem> state;  // what the server said last
    DeedSlot advance;  // waits for an advance by hand, with an item or through a break

    // Parts that some systems lack.
    Ref<GrowthSkills> skills;
    Ref<GrowthSlots> slots;
    Ref<GrowthBreak> breaking;

    Ref<GrowthLook> look;
    Ref<BlessingBar> bar;
    Ref<Node> powerParent_tf;
    Ref<Grid> attributes_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<Label> countDown_lbl;
    // The controls for advancing, or what replaces them at the last stage.
    Ref<Node> StarBarObj, FullLevelObj, nullAward_go;
    Ref<Node> costItem_transform;
    Ref<Grid> gradeAward_grid;
    Ref<Sprite> upOneStar_spr;
    Ref<Node> upOneStarRP_go;
    Ref<Node> UseVcoinGou;  // the tick that allows money
    Ref<Label> autoBuyTips_lbl, AutoJJFont;
    Ref<Sprite> ZZButtonBG;
    List<Ref<Node>> YellowTips;  // red points of elixirs, advancing and equipment
    Ref<Node> zzdAttributeTransform, soul_tf;
    Ref<ZZDAttributeData> zzdAttributeBlueprint;
    Ref<SoulItemData> soul_go;

protected:
    enum Reason { Asked, PointsWon, StarWon, GradeWon };  // why the server tells the state
    struct Points {
        int32_t held, needed;
    };

    explicit GrowthSystemData(int32_t system);
    void onCreate() override;
    void onEnable() override;

    virtual Ref<PlayerSystemDef> shownStage() const;
    virtual Points points() const;
    int32_t parameter(int32_t index) const;  // a number of the state; 0 if it has fewer
    virtual bool isFilled() const;           // whether the star has all its points
    virtual int32_t wonStar() const;         // the number of the star that flashes; 0 for none
    virtual void showMarks();

private:
    void UpdateSystemDate(const Ref<funcsystem::funcsystem>& data);
    void SetSystemDate();
    void showProgress();
    void ShowCostItem();
    void ShowGradeAwardItem();
    void showSoul();
    void UpdateRightDate(const Ref<funcsystem::SystemAttNtfy>& notice);
    void showAttributes();

    void SetCountDownDate();
    Routine Countdown(int32_t time);
    Routine FreshPanelInfoCor();

    void UpdateAutoStatus();
    void askToAdvance(DeedSlot& answer, int32_t msgid);
    bool advanceByItself();
    void ChangeAutoState(bool isOn);
    void SetUpOneLevelDate();
    void useForStar(int32_t item, int32_t count);
    void Process_Item_Change();

    const GrowthSystem& own;
    Text mType;  // the id of the page's tab
    int32_t OpenBag = 0;
    int32_t ziZhiOpenLv = 2;  // the grade that opens the elixirs
    int32_t upOneLevelItemID = 0;
    Ref<funcsystem::SystemAttNtfy> attributes;
    Ref<PubPowerData> mPubPowerData;
    Ref<ZZDAttributeData> AttributeData;
    Ref<SoulItemData> soulItem;
    DeedSlot nextAdvance;  // waits for an automatic advance
    AutoSlot advances;
    RoutineSlot countdown{this}, freshPanelInfo{this};
};
