#pragma once

#include "boot/login/select_list_panel_data.h"
#include "ui/panels/view_logic.h"

struct ServerInfo;
struct ServerItem;

namespace LogicLibrary {

// Fills the server list from what the init query has brought.
class SelectListPanelLogic : public ViewLogic<SelectListPanelData> {
public:
    SelectListPanelLogic();

    void GenerateServers();
    void InitRecommend();
    void GenerateLeftArea();

    void OnOneItemClick(const Ref<Node>& button);
    void OnLeftItemClick(const Ref<Node>& button);  // the button has the name of its page
    void Change_Button(const ValueMap& choice);
    void ShowRecommendPanel();
    void ShowAllPanel();
    void SetBtnState(const Ref<Node>& button);

    static void SetState(const Ref<Sprite>& sprite, int32_t flag);
    static void ChangeServer(const Ref<ServerItem>& server);  // for the server that was tapped
    static void closeThis(const Ref<ServerItem>& server);

    // For scripts, which may build the list another way.
    void AllServerInit();
    void DragFinished();
    void RefreshRightArea();
    void ResetLeftPosition();
    void ResetRightPosition();
    void OnLastClick();
    void OnRecClick();

    List<Ref<ServerInfo>> serverListInfo;
    Ref<ServerItem> recData;     // the server that was chosen when the list opened
    Ref<ServerItem> lastData;    // the server that the view's lastWhole shows
    int32_t curServerArea = -1;  // the index of the platform in serverListInfo
    int32_t showType = -1;       // the last tab: 0 the recommended servers, 1 a page
    int32_t nowPage = 0;         // how many servers were asked for by dragging

private:
    using Rows = List<Ref<ServerItemData>>;

    void bind() override;
    void Init(const ValueMap& opening);
    void Start(const Ref<SelectListPanelData>& view);
    void OnDestroy(const Ref<SelectListPanelData>& view);

    List<Ref<ServerItem>> allServers() const;
    void showRows(const Rows& rows, const Ref<Grid>& grid, const List<Ref<ServerItem>>& servers);
    Ref<Node> addLeftButton(const Text& caption, const Callback<Ref<Node>>& click);

    List<Ref<Node>> leftItems;
    Rows lastServerItems, recommendItems, rightItems, allItems;
};

}
