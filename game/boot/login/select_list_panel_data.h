#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}

class ServerItemData;

// The panel "serverlistpanel", opened with the chosen ServerItem: pages on the left, servers on the
// right.
class SelectListPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void FindServerList();                // fills the panel anew
    void Change_Button(const Text& num);  // "0" shows the recommended servers, "1" a page
    void Close();

    Ref<Node> bgParent_tf;
    Ref<ScrollView> left;
    Ref<Grid> leftGrid;
    Ref<Node> leftItemPref;
    Ref<ServerItemData> recommedItemBlueprint;  // the template of all rows

    // The first page: the servers on which the account has characters, and those that the operator
    // recommends.
    Ref<Node> recommendPanel;
    Ref<ScrollView> lastServer_sv;
    Ref<Grid> lastServer_grid, recommedGird;

    // The other pages.
    Ref<Node> AllPanel, mask_go;
    Ref<ScrollView> right;
    Ref<Grid> rightGrid;

    // Only scripts fill these: a list of all servers, and the last used server on its own.
    Ref<Grid> allGrid;
    Ref<Node> lastWhole, lastIsNew;
    Ref<Label> lastLabel, lastArea;
    Ref<Sprite> lastState;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};
