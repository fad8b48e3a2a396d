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

// Knows all fashion pieces, which belong to parts of the figure, and all suits. It sends the
// requests, and tells the server's answers over the bus. What the player owns only the open panels
// know, from those answers.
class FashionSystemPanelLogic : public ModelBase {
public:
    // The parts of the figure. A piece's id is its part * 1000 + a number.
    static constexpr int32_t fashionWeaponIndex = 1, fashionClothIndex = 2, fashionWingIndex = 3,
                             fashionMountIndex = 4, fashionFaZhenIndex = 5, fashionTraceIndex = 7,
                             headIconBgIndex = 20, chatBubbleIndex = 21;

    // The pages, as the server knows them.
    static constexpr int32_t illusionPage = 1, surfacePage = 2, suitPage = 3, bestSuitPage = 4;

    // Text keys.
    static constexpr const char* ChatBgTip = "INFO_FASHION_CHATBG_SHOW";
    static constexpr const char* SuitTip = "TIP_FASHION_SUIT_TIP";

    // Events. A tap on a row brings the row, an answer of the server its message.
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

    // `id` is a suit on the suits' pages, and a part on the others.
    void ReqInterfaceInfo(int32_t page, int32_t id);
    void ReqInterfaceRedPointInfo(int32_t page);
    void ReqDressFashion(int32_t piece);  // activates, buys, wears or takes off
    void ReqUpStar(int32_t piece);
    void ReqDressSuit(int32_t suit);
    void ReqDressHalo(int32_t suit);  // puts the suit's halo on, or takes it off
    // Activates the attributes for `count` pieces.
    void ReqActSuitAttr(int32_t suit, int32_t count);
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
    static int32_t GetItemType(int32_t piece);  // the piece's part
    static int32_t FashionGetAttrConfigId(int32_t piece, int32_t stars);
    static Ref<fashionsystem_attri_csv_jsonDB> attributesOf(int32_t piece, int32_t stars);
    // Returns the parameter that opens a page at a part and a piece. Either may be 0.
    static int32_t GetPartOpenParam(int32_t part, int32_t piece);
    static int32_t GetPartPanelType(int32_t part);  // the part's page, or 0
    static int32_t GetSuitShowType(int32_t piece);  // a ShowType
    static Text GetSuitShowTypeName(int32_t id);    // `id` is a part or a piece
    static bool CheckLeftIsOpen(int32_t part, const Ref<fashionpartDB>& row);
    static bool CheckUpGradeMaterialEnough(int32_t piece, int32_t stars);
    static void OpenPartPanel(int32_t piece);  // opens the page that shows the piece
    static void SetScroll(const Ref<ScrollView>& view, ScrollDic direction, float units);

    enum ShowType { AsPicture, AsModel, OnFigure };

    List<int32_t> fashionIllusionList, fashionSurfaceList;  // the parts of 幻化, and all parts
    List<int32_t> fashionSuitList, fashionPerSuitList;      // the usual suits, and the best ones

    // The items that activate the pieces of suits: a list for all suits, and one for each.
    List<int32_t> fashionAllSuitSurface;
    Map<int32_t, List<int32_t>> fashionAllSuitSurface2;
    // The stars of a piece, by the item that activates or raises it. They are below 0 while the
    // piece is locked. Items that several pieces use are left out.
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
