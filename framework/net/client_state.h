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

// What the game server told this session: the replies write it, every feature reads it.
class ClientState : public Component {
public:
    ClientState();

    // The own character and the world around it.
    Ref<InterMsg::InterCharacter> mMainCharacter;
    List<Ref<InterMsg::InterChar>> mCharList;  // of the account
    Ref<InterMsg::InterMap> mMap;              // none once the session has ended
    Ref<InterMsg::InterGhost> mVcoinShopNpc;
    uint32_t mVcoinShopNpcID = 0;
    Map<uint32_t, Ref<MapItemOwner>> mMapItemOwnerIdDic;
    int32_t mMoveStep = 0;     // walk steps sent
    int32_t mMoveStepRes = 0;  // walk steps answered
    int32_t mRunTag = 0;
    int32_t mSkillSendTag = 100;
    int32_t mUseItemSendTag = 100;
    Map<int32_t, uint32_t> mSkillTimeRecord;  // client time of the last use, by skill type
    List<ValueMap> mChatHistroy;              // oldest first, at most 300 lines
    int32_t mCharListChinaLimit = 0;
    uint32_t mCharListChinaLimitTick = 0;
    bool isEnterGameOver = false;
    int32_t nVersion = 0;  // of the server's content; guides and openings compare rows with it

    // Items by position, one table for each place that keeps some.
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
    Map<int64_t, List<int32_t>> mEquipRefineDataDic;  // refine ids by position
    Map<uint32_t, Map<int64_t, List<int32_t>>> mOtherPlayerEquipRefineDataTb;  // by object id

    // The consignment market and the auction.
    Map<int64_t, Ref<InterMsg::InterItem>> mConsignEquipInfoMsgTb;
    Map<int64_t, Ref<ConsignmentAuction::SCMsg_Good>> mAuctionItemDataDic;
    Map<int64_t, bool> mAuctionAttenIDDic;  // goods that the player watches
    List<Ref<ConsignmentAuction::SCMsg_Event>> mAuctionSaleRecordList, mAuctionAucRecordList;
    List<AuctionUIPanelState> mReqAuctionDataPanelState;  // who still waits for an answer
    int64_t mShowAuctionMsgConsingId = 0;

    // Parameters of the game, until the server sends its own.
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
    int32_t mFeatherFusionNum = 4, mUpStoneFusionNum = 4, mGemStoneFusionNum = 4;  // make one
    int32_t mGemStoneMaxLevel = 9, mGemStoneTypeMax = 4;

    // Guilds, groups, rankings.
    int32_t mWarState = 0;
    Text mKingGuild;
    Map<Text, Ref<InterMsg::InterGuild>> mGuildList;  // by name
    List<Text> applyGuildNameList;
    List<Ref<InterMsg::InterGroupMember>> mGroupMemberList;
    int32_t teamID = 0;  // the side in a battleground
    int32_t mChartType = 0, mChartPage = 0, mChartMyRank = 0;
    int64_t mChartMyParam = 0;
    List<ValueMap> mChartData;

    // Windows, icons and red points.
    Map<int32_t, int32_t> mRedPointDic;
    Map<Text, Value> mEnable_Window;
    ValueMap mCountDownTime;
    Map<int32_t, int32_t> serverSystemOpenDic;  // feature icons that the server opened
    Map<int32_t, int32_t> serverOpenEffectDic;  // those whose opening is still to be shown
    Map<int32_t, Ref<GameActivity::IconPic>> mSubIcons;
    int32_t HDUID = 9999, MergeUid1 = 9998, MergeUid2 = 9997, MergeUid3 = 9996;  // icon groups
    Map<int32_t, bool> BigNewStateDic;
    Map<int32_t, Ref<CommonSpace::ChatItemInfo>> ChatShowDic;
    Ref<OnLineSendRechargeCard::S_C_SendRewardIcon> rechargeCardMsg;
    Ref<Misc::S_C_OnlineRedPackageIcon> onlineRedPackageData;
    Ref<funcsystem::s_c_soul_discount> soulDiscountInfo;

    // Treasure hunts, each list replaced whole by its notice.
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

    // Lookups made of the configuration tables, shared by all sessions.
    static inline Map<int32_t, Ref<InterMsg::InterItemDef>> mItemDesp2;
    static inline Map<int32_t, Ref<JobSkillDef>> jobSkillDefDic;
    static inline Map<Text, Ref<skilldefDB>> skillDefDicString;
    static inline Map<int32_t, Text> skillDescDic;
    static inline Map<int32_t, Ref<UnionSkillDef>> unionSkillDefDic;
    static inline Map<int32_t, Ref<GodSkillData>> GodSkillDataDic;
    static inline Map<Text, Ref<slave_awakeDB>> slaveAwakeDataByIdAndLvDic;

    // The player whose details or looks came last.
    static inline uint32_t mTempSrcId = 0, mBeautySrcId = 0;
    static inline int32_t mBeautyFlag = 0, mOldCloth = 0, mWeapon = 0, mTexiao = 0, mEquipef = 0;

    static Ref<InterMsg::InterItemDef> TryGetItemDesp(int32_t typeId);
};
