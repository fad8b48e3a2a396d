#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tweener.h"

// A row of the column: an attribute that has risen, and by how much.
class AttributeChangeItemData : public Component {
public:
    void Init(const Text& word, int32_t value);
    void Play();  // slides out
    void OnFinish();

    Ref<Sprite> spriteWord;
    Ref<Label> labelWord, labelValue;

private:
    bool isDestroying = false;
};

// The column of attributes that have risen. The rows slide in one after the other, stay, and leave.
class AttributeChangePanelData : public Component, public Listener {
public:
    using Gains = Map<Text, int32_t>;  // by the sprite of the attribute's word

    void OnAttributeChange(const Value& gains);
    Routine DelayShow(Gains gains);
    Routine PlayDestroyAni();

    Ref<Node> itemBlueprint, tran;

protected:
    void onCreate() override;
    void onDisable() override;

private:
    List<Ref<AttributeChangeItemData>> itemList;  // the rows that haven't begun to leave
};
