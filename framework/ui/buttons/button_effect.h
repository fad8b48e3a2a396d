#pragma once

#include "engine/widgets/widget.h"
#include "ui/panels/view_logic.h"

// A frame that glows around a button, to say that it is worth a click.
class ButtonEffectData : public BQBaseData {
public:
    enum class ButtonColor { GREEN, RED };

    Ref<Widget> spriteTarget;
    Vec3 offset{0, 8, 0};

    void SetActive(bool active);
    void ChangeColor(ButtonColor color);

protected:
    void onCreate() override;
    void onEnable() override;
    void onDestroy() override;
};

namespace LogicLibrary {

// A request is a map, in which "this" is the view and "param" the value.
class ButtonEffectLogic : public ViewLogic<ButtonEffectData> {
public:
    ButtonEffectLogic();

    void OnEnable(const Ref<ButtonEffectData>& view);
    void SetActive(const ValueMap& request);
    void ChangeColor(const ValueMap& request);  // a request without a view is for all buttons
    void OnDestroy(const Ref<ButtonEffectData>& view);

    // For scripts that try things out.
    void TestAdd(const Ref<ButtonEffectData>& view);
    void ClearTest();
    void TestChangeColor(const Ref<ButtonEffectData>& view);

protected:
    void bind() override;

private:
    Ref<Node> createGlow() const;
    void glowIn(ButtonEffectData::ButtonColor color) const;

    Ref<Node> obj;
    bool selfActive = true;
};

}
