#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

class JYLItem;

// Lists offers of other players, at most ten, each with a link. Scripts bring the offers. If the
// player closes the panel without a choice, he declines them all.
class JYLPanelData : public BQBaseData {
public:
    struct LoadJYLPanelParam : Object {
        Text content;      // "portrait#sender#argument#argument#description#link"
        int32_t seed = 0;  // the number of the server's dialog
    };

    static Ref<LoadJYLPanelParam> MakeJYLPanelParam(const ValueMap& message, const Text& data);
    // Keeps an offer, unless it lacks a field.
    static void AddParam(const Ref<LoadJYLPanelParam>& entry);
    static void ClearParam();
    void AddMsg(const Ref<LoadJYLPanelParam>& entry);  // keeps an offer and shows it
    void ClickItem();
    void OnCloseClick();

    static inline Ref<JYLPanelData> Instance;
    // The oldest offer comes first. Each sender has only his last one here.
    static inline List<Ref<LoadJYLPanelParam>> paramList;

    Ref<Node> itemBlueprint, itemTransform;
    Ref<Label> labelNumber;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

class JYLItem : public Component {
public:
    void Init(const Ref<JYLPanelData>& view, const Text& content, int32_t dialogSeed);
    void OnItemClick();

    Ref<Sprite> spriteHead;
    Ref<Label> labelName, labelDesc;
    Ref<JYLPanelData> panel;
    Text buttonEvent;
    int32_t seed = 0;
};

namespace LogicLibrary {

class JYLPanelLogic : public ViewLogic<JYLPanelData> {
public:
    JYLPanelLogic();

    void RefreshView();
    void AddMsg(const ValueMap& news);
    void ClickItem();
    void OnCloseClick();

    bool isClickItem = false;

private:
    void bind() override;
    void start();
    void end();
};

}
