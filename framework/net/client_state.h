#pragma once

#include "engine/names.h"

struct GodSkillData;
struct JobSkillDef;
struct MapItemOwner;
struct UnionSkillDef;
struct skilldefDB;
struct slave_awakeDB;
enum class AuctionUIPanelState;

namespace CommonSpace {
struct ChatItemInfo;
}
namespace ConsignmentAuction {
struct SCMsg_Event;
struct SCMsg_Good;
}
namespace GameActivity {
struct IconPic;
}
namespace InterMsg {
struct InterChar;
struct InterCharacter;
struct InterEquipWindow;
struct InterGhost;
struct InterGroupMember;
struct InterGuild;
struct InterItem;
struct InterItemDef;
struct InterMap;
}
namespace Misc {
struct S_C_OnlineRedPackageIcon;
}
namespace OnLineSendRechargeCard {
struct S_C_SendRewardIcon;
}
namespace funcsystem {
struct s_c_soul_discount;
}
namespace item {
struct ExtraAttr;
struct ExtraData;
}

using ItemsByPosition = Map<int32_t, Ref<InterMsg::InterItem>>;

// What the game server has told in this session. The readers of its replies fill it, and all
// features read it.
class ClientState : public Component {
public:
    ClientState();

    // The player's character and the world around it.
    Ref<InterMsg::InterCharacter> mMainCharacter;
    List<Ref<InterMsg::InterChar>> mCharList;  // the characters of the player's account
    Ref<InterMsg::InterMap> mMap;              // none once the session has ended
    Ref<InterMsg::InterGhost> mVcoinShopNpc;
    uint32_t mVcoinShopNpcID = 0;
    Map<uint32_t, Ref<MapItemOwner>> mMapItemOwnerIdDic;
    int32_t mMoveStep = 0;     // number of walk steps sent
    int32_t mMoveStepRes = 0;  // number of the last step that the server has answered
    int32_t mRunTag = 0;
    int32_t mSkillSendTag = 100;
    int32_t mUseItemSendTag = 100;
    Map<int32_t, uint32_t> mSkillTimeRecord;  // getcurtime() at a skill's last use, by skill type
    List<ValueMap> mChatHistroy;              // oldest first, at most 300 lines
    int32_t mCharListChinaLimit = 0;
    uint32_t mCharListChinaLimitTick = 0;
    bool isEnterGameOver = false;
    // The version of the server's content. Guides and functions of later versions stay closed.
    int32_t nVersion = 0;

    // Items by position, a table for each place that keeps items.
    ItemsByPosition BaGuaItemDic, LingFuBagItemDic, DragonGodBagItemDic, DragonGodDressBagItemDic;
    ItemsByPosition MountSkillBookItemDic, MountSkilItemDic, BagItemDic;
    ItemsByPosition TreasureHuntWarehouseItemDic, DragonWarehouseItemDic, DepotItemDic;
    ItemsByPosition UnionDepotItemDic, DigDepotItemDic, PetItemDic, EquipInRole, EquipInBag;
    ItemsByPosition ShengJieDic, ShengPinDic, FourSysEquipInBag;
    Map<int32_t, Ref<item::ExtraAttr>> LingFuItemAttrInfos;
    Map<int32_t, Ref<item::ExtraData>> LingFuItemOtherInfos;
    Map<int32_t, int32_t> BagItemNumDic, TreasurehuntWareHourseItemNumDic,
        DragonWareHourseItemNumDic;
    Map<int32_t, int32_t> CurrencyNumDic;
    // Refine ids of the player's equipment by position, and those of other players by their ids.
    Map<int64_t, List<int32_t>> mEquipRefineDataDic;
    Map<uint32_t, Map<int64_t, List<int32_t>>> mOtherPlayerEquipRefineDataTb;

    // The consignment market and the auction.
    Map<int64_t, Ref<InterMsg::InterItem>> mConsignEquipInfoMsgTb;
    Map<int64_t, Ref<ConsignmentAuction::SCMsg_Good>> mAuctionItemDataDic;
    Map<int64_t, bool> mAuctionAttenIDDic;  // goods that the player watches
    List<Ref<ConsignmentAuction::SCMsg_Event>> mAuctionSaleRecordList, mAuctionAucRecordList;
    List<AuctionUIPanelState> mReqAuctionDataPanelState;  // pages that wait for the server
    int64_t mShowAuctionMsgConsingId = 0;

    // Parameters of the game. These values hold until the server sends its own.
    int32_t mServerPayType = 0;
    int32_t mMaxMagicAnti = 10;
    int32_t mStandRelivePrice = 100;
    int32_t mChartOpenLimitLevel = 20;
    int32_t mAddDepotPrice = 100;
    int32_t mDirectFlyPrice = 10;
    int32_t mDieDropBagProb = 0;
    int32_t mIfSceenModelBlock = 0;
    int32_t mPlayerNameHeight = 80;
    int32_t mNpcNameHeight = 80;
    int32_t mTradeLimitDiamondDay = 0;
    int32_t mMaxWarEmailNum = 0;
    // How many pieces make one of the next level.
    int32_t mFeatherFusionNum = 4, mUpStoneFusionNum = 4, mGemStoneFusionNum = 4;
    int32_t mGemStoneMaxLevel = 9, mGemStoneTypeMax = 4;

    // Guilds, groups, rankings.
    int32_t mWarState = 0;
    Text mKingGuild;
    Map<Text, Ref<InterMsg::InterGuild>> mGuildList;  // by name
    List<Text> applyGuildNameList;
    List<Ref<InterMsg::InterGroupMember>> mGroupMemberList;
    int32_t teamID = 0;  // the player's side in a battleground
    int32_t mChartType = 0, mChartPage = 0, mChartMyRank = 0;
    int64_t mChartMyParam = 0;
    List<ValueMap> mChartData;

    // Windows, icons and red points.
    Map<int32_t, int32_t> mRedPointDic;
    Map<Text, Value> mEnable_Window;
    ValueMap mCountDownTime;
    // Functions that the server has opened (1) or closed (0), by their ids.
    Map<int32_t, int32_t> serverSystemOpenDic;
    // Functions whose opening is still to be shown by an effect have a 1 here.
    Map<int32_t, int32_t> serverOpenEffectDic;
    Map<int32_t, Ref<GameActivity::IconPic>> mSubIcons;
    // The function ids of icons that gather other icons.
    int32_t HDUID = 9999, MergeUid1 = 9998, MergeUid2 = 9997, MergeUid3 = 9996;
    Map<int32_t, bool> BigNewStateDic;
    Map<int32_t, Ref<CommonSpace::ChatItemInfo>> ChatShowDic;
    Ref<OnLineSendRechargeCard::S_C_SendRewardIcon> rechargeCardMsg;
    Ref<Misc::S_C_OnlineRedPackageIcon> onlineRedPackageData;
    Ref<funcsystem::s_c_soul_discount> soulDiscountInfo;

    // Treasure hunts. Each message replaces one of these lists as a whole.
    List<ValueMap> mTreasureList, mTreasureRecentList, mTreasureFindResult, mTreasureFindNews;

    // What item tips and tasks show.
    Map<int32_t, Ref<InterMsg::InterEquipWindow>> mEquipWindow;
    Map<int32_t, Map<int32_t, Ref<InterMsg::InterEquipWindow>>> mTargetEquipWindow;
    Map<int32_t, Value> mSuitSetDesp;
    List<int32_t> mStrongData;
    int32_t mUpstoneSuitSetMinLevel = 0;
    Text mBlackBoardMsg;
    int32_t mInpositionReliveLevel = 0;
    int32_t godSkillAppearanceType = 1;
    Map<int32_t, Text> mWashNameDic;  // text keys of the wash attributes
    Map<int32_t, Map<int32_t, int32_t>> SoldiersStrengthen, MasterStrengthen, PriestsStrengthen;
    RoutineHandle NPCPanelTasklet;  // waits to show an NPC's dialogue

    // Lookups that are made of the configuration tables. All sessions share them.
    static inline Map<int32_t, Ref<InterMsg::InterItemDef>> mItemDesp2;
    static inline Map<int32_t, Ref<JobSkillDef>> jobSkillDefDic;
    static inline Map<Text, Ref<skilldefDB>> skillDefDicString;
    static inline Map<int32_t, Text> skillDescDic;
    static inline Map<int32_t, Ref<UnionSkillDef>> unionSkillDefDic;
    static inline Map<int32_t, Ref<GodSkillData>> GodSkillDataDic;
    static inline Map<Text, Ref<slave_awakeDB>> slaveAwakeDataByIdAndLvDic;

    // The player whose details or looks the server has sent last.
    static inline uint32_t mTempSrcId = 0, mBeautySrcId = 0;
    static inline int32_t mBeautyFlag = 0, mOldCloth = 0, mWeapon = 0, mTexiao = 0, mEquipef = 0;

    static Ref<InterMsg::InterItemDef> TryGetItemDesp(int32_t typeId);
};
