#pragma once

#include "core/model_manager.h"

namespace engine {
class Grid;
class ScrollView;
}
namespace fashion {
struct S_C_FashionInfo;
struct S_C_GetAllSuitActNumberData;
struct S_C_ResFashionActAllAttr;
struct S_C_ResHuanHuaZhuangBanInfo;
struct S_C_ResRedPointInfo;
struct S_C_ResSuitInfo;
struct S_C_UpdateFashionInfo;
struct S_C_UpdateHaloState;
struct S_C_UpdateSuitActAttrNum;
}
struct fashionpartDB;
struct fashionsystem_attri_csv_jsonDB;

namespace LogicLibrary {

// Where an arrow button scrolls to.
enum class ScrollDic { None = 0, Up = 1, Down = -1 };

// The player's fashion: pieces, which belong to parts of the figure, and suits of them. This knows
// the lists of both, asks the server, and tells its answers over the bus. What the player owns of
// them only the open panels know, from those answers.
class FashionSystemPanelLogic : public ModelBase {
public:
    // Parts. A piece's id is its part's times 1000, and a number.
    static constexpr int32_t fashionWeaponIndex = 1, fashionClothIndex = 2, fashionWingIndex = 3,
                             fashionMountIndex = 4, fashionFaZhenIndex = 5, fashionTraceIndex = 7,
                             headIconBgIndex = 20, chatBubbleIndex = 21;

    // The pages, as the server knows them.
    static constexpr int32_t illusionPage = 1, surfacePage = 2, suitPage = 3, bestSuitPage = 4;

    // Text keys.
    static constexpr const char* ChatBgTip = "INFO_FASHION_CHATBG_SHOW";
    static constexpr const char* SuitTip = "TIP_FASHION_SUIT_TIP";

    // Events: taps on rows, with the row, and the server's answers, with their messages.
    static constexpr const char* FashionLeftItemData_ItemClick = "FashionLeftItemData_ItemClick";
    static constexpr const char* FashionLeftSuitItemData_ItemClick =
        "FashionLeftSuitItemData_ItemClick";
    static constexpr const char* FashionRightItemData_ItemClick = "FashionRightItemData_ItemClick";
    static constexpr const char* FashionPerfectestLeftSuitItemData_ItemClick =
        "FashionPerfectestLeftSuitItemData_ItemClick";
    static constexpr const char* FashionSystemPanel_ResPartInfo = "FashionSystemPanel_ResPartInfo";
    static constexpr const char* FashionSystemPanel_ResSuitInfo = "FashionSystemPanel_ResSuitInfo";
    static constexpr const char* FashionSystemPanel_ResRedPointInfo =
        "FashionSystemPanel_ResRedPointInfo";
    static constexpr const char* FashionSystemPanel_UpdateFashionInfo =
        "FashionSystemPanel_UpdateFashionInfo";
    static constexpr const char* FashionSystemPanel_UpdateSuitActAttrNum =
        "FashionSystemPanel_UpdateSuitActAttrNum";
    static constexpr const char* FashionSystemPanel_UpdateHaloState =
        "FashionSystemPanel_UpdateHaloState";
    static constexpr const char* FashionSystemPanel_ResFashionActAllAttr =
        "FashionSystemPanel_ResFashionActAllAttr";
    static constexpr const char* FashionSystemPanel_GetAllSuitActNumberData =
        "FashionSystemPanel_GetAllSuitActNumberData";

    void Init() override;
    void Dipsose() override;

    // Requests.
    void ReqInterfaceInfo(int32_t page, int32_t id);  // a part, or on the suits' pages a suit
    void ReqInterfaceRedPointInfo(int32_t page);
    void ReqDressFashion(int32_t piece);  // activates, buys, wears or takes off
    void ReqUpStar(int32_t piece);
    void ReqDressSuit(int32_t suit);
    void ReqDressHalo(int32_t suit);                   // on or off
    void ReqActSuitAttr(int32_t suit, int32_t count);  // for so many activated pieces
    void ReqAllAttr();
    void ReqGetAllSuitActNumberData();

    // The server's answers.
    void ResPartInfo(const Ref<fashion::S_C_ResHuanHuaZhuangBanInfo>& pieces);
    void ResSuitInfo(const Ref<fashion::S_C_ResSuitInfo>& suit);
    void ResRedPointInfo(const Ref<fashion::S_C_ResRedPointInfo>& points);
    void UpdateFashionInfo(const Ref<fashion::S_C_UpdateFashionInfo>& pieces);
    void UpdateSuitActAttrNum(const Ref<fashion::S_C_UpdateSuitActAttrNum>& tiers);
    void UpdateHaloState(const Ref<fashion::S_C_UpdateHaloState>& halo);
    void ResFashionActAllAttr(const Ref<fashion::S_C_ResFashionActAllAttr>& sum);
    void ResGetAllSuitActNumberData(const Ref<fashion::S_C_GetAllSuitActNumberData>& suits);
    void ResFashionInfoStars(const Ref<fashion::S_C_FashionInfo>& all);
    void RefreshFashionInfoStars(const Ref<fashion::S_C_FashionInfo>& changed);

    // Pieces and parts.
    static int32_t GetItemType(int32_t piece);  // its part
    static int32_t FashionGetAttrConfigId(int32_t piece, int32_t stars);
    static Ref<fashionsystem_attri_csv_jsonDB> attributesOf(int32_t piece, int32_t stars);
    static int32_t GetPartOpenParam(int32_t part, int32_t piece);  // to open a page there; 0: none
    static int32_t GetPartPanelType(int32_t part);                 // its page, or 0
    static int32_t GetSuitShowType(int32_t piece);                 // a ShowType
    static Text GetSuitShowTypeName(int32_t id);                   // of a part, or a piece's part
    static bool CheckLeftIsOpen(int32_t part, const Ref<fashionpartDB>& row);
    static bool CheckUpGradeMaterialEnough(int32_t piece, int32_t stars);
    static void OpenPartPanel(int32_t piece);  // the page that shows it
    static void SetScroll(const Ref<ScrollView>& view, ScrollDic direction, float units);

    enum ShowType { AsPicture, AsModel, OnFigure };

    List<int32_t> fashionIllusionList, fashionSurfaceList;  // parts of those pages
    List<int32_t> fashionSuitList, fashionPerSuitList;      // suits, and the best ones

    // The items that activate pieces of suits: all, and by suit.
    List<int32_t> fashionAllSuitSurface;
    Map<int32_t, List<int32_t>> fashionAllSuitSurface2;
    // By an item that belongs to a single piece: its stars, below 0 while it is locked.
    Map<int32_t, int32_t> fashionInfoStarsTable;

private:
    void InitFashionId();
    void ClearFashionId();
    void InitFashionInfoStars();
};

}

inline Ref<LogicLibrary::FashionSystemPanelLogic> fashionLogic()
{
    return ModelManager::Get<LogicLibrary::FashionSystemPanelLogic>();
}
