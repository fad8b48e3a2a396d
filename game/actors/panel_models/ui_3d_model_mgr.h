/*
 * Declares the manager that gives widgets their model slots, and the source of the slots' numbers.
 * A slot is listed under its number from Pool until UnPool, and the number then goes back to be
 * used again. The enum's values travel in PlayerSculptParam::systemUId and select the settings
 * with which a panel shows its model.
 */
#pragma once

#include "engine/names.h"

class UI3DModel;

// Hands out numbers from 1 on. Numbers that were given back are used again first.
class GameOnlyIDObject : public Object {
public:
    // Takes a returned number if there is one and makes a new one otherwise.
    int32_t NewIndex();
    int32_t Create();
    // Needs at least one returned number; NewIndex checks this before the call.
    int32_t Pop();
    // Doesn't look for duplicates: a number given back twice would be handed out twice.
    void Recycle(int32_t id);

private:
    List<int32_t> m_objectStack;  // the numbers that were given back, the oldest first
    int32_t maxIndex = 0;
};

// Gives widgets of panels a place for a model.
class UI3DModelMgr : public Object {
public:
    // The panels, as ui_model_settingDB knows them.
    enum UISystemUID : int32_t {
        Default = 0,
        UnionBossSystem = 1006,
        BossSystem = 1009,
        AarenaPanelSystem = 1010,
        ExperienceTeamSwordPool = 1015,
        UnionFightSystem = 1017,
        AttributeSystem = 1034,
        WingSystem = 1037,
        MountSystem = 1038,
        FazhenSystem = 1039,
        EquipBagSystem = 1041,
        UnionSystem = 1058,
        Ranking3DPanelSystem = 1059,
        TargetPanelSystem = 1060,
        TitlePanelSystem = 1061,
        YaojiSystem = 1087,
        DailyPanel = 1093,
        BuildArtifactSystem = 1097,
        GodSoldierSystem = 1098,
        HolyDeviceSystem = 1099,
        qirihaoliPanel = 1119,
        RecastArtifact = 1124,
        KingWorship = 1136,
        AwakePanel = 1137,
        TraceSystem = 1146,
        ExperienceSelfTrail = 1149,
        MySlaveMineSystem = 1155,
        Shenyumobai = 1162,
        TalismanPanel = 1168,
        ExperienceSelfPalace = 1171,
        LingchongSystem = 1175,
        RealPanelSystem = 1176,
        GodSkillPanelSystem = 1177,
        SpiritEquipPanelSystem = 1180,
        TeamSystem = 1182,
        InterServiceGy = 1190,
        InterServiceSw = 1191,
        FlowerSystem = 1205,
        MarrySystem = 1207,
        MarryWeddingSystem = 1209,
        VIPLegendPanel = 1222,
        FashionIllusionSystem = 1223,
        FashionSurfaceSystem = 1224,
        GodSkillNoticePanel = 1232,
        TrumpSystem = 1258,
        JadeSystem = 1270,
        PifengSystem = 1271,
        GodSkillNotice = 1272,
        GodSkillModelPanelSystem = 1303,
        HunHuanSystemPanel = 1337,
        HuDunSystemPanel = 1338,
        // Shares its value with HuDunSystemPanel, so both panels get the same settings rows.
        FlyUpRoad = 1338,
        JianXianPanel = 1340,
        GodPowerEquipPanel = 2213,
        NpcTalkPanelSystem = 3000,
        NewFunctionPreviewSystem1 = 3001,
        NewFunctionPreviewSystem2 = 3002,
        Ranking3DDetailSystem = 3003,
        ArtifactUpLevelPanel = 3004,
        UnlockSystem = 3005,
        VipExpSystem = 3006,
        CommonTipSystem = 3007,
        Ranking3DPanelMateTypeHusband = 3008,
        Ranking3DPanelMateTypeWife = 3009,
        MainTaskPanel = 3010,
        SaunaBoatBuyPanel = 3011,
        FifteenDayNotice = 3012,
        FashionSnatchPanel = 3013,
        CjzppanelDataPanel = 3014,
        FourSystemEquipPanel = 3015,
        GodSkillTaskNotice = 3016,
        ChangeSlavePanel = 3017,
        BBFLPanel = 3018,
        Storyline = 3019,
        NpcStoryTalk = 3020,
        FirstRechargePanel = 3021,
        HotSpringLeftFashion = 3022,
        SelectRolePanel = 3023,
        CreateRolePanel = 3024,
        RechargeConsumeRankPanel = 3026,
        ZzzgPanel = 10093,
        GodSoldierStrongPanel = 102904,
        TreasureHuntPanel = 134301,
        DragonTreasureHuntPanel = 134302,
        TaskSelectReward = 9527021,
        RecycleRankPanel = 100860301,
        BossTargetTreasurePanel = 123601001,
    };

    // Applies to all slots, on top of the panel's own scale: a table value of 50 percent gives 2.4
    // * 0.5 = 1.2.
    static constexpr float baseScale = 2.4f;

    static Ref<UI3DModelMgr> instance();

    // Returns null for a null widget. A slot that the widget already has is emptied and bound
    // anew, so its former model is lost.
    Ref<UI3DModel> Pool(const Ref<Node>& widget);
    // Does nothing more for a slot that isn't listed, which makes a repeated call harmless.
    void UnPool(const Ref<UI3DModel>& model);

    // Holds the bound slots only; UnPool relies on this to tell whether a number is still in use.
    Map<int32_t, Ref<UI3DModel>> modelDict;  // by their numbers

private:
    static Ref<UI3DModelMgr> _instance;
    Ref<GameOnlyIDObject> UI3DModelID = make<GameOnlyIDObject>();
};
