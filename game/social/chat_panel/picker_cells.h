#pragma once

#include "engine/names.h"
#include "social/chat/chat_markup.h"
#include "ui/kit/any_node.h"

namespace engine {
class Label;
class Sprite;
class TextInput;
class TextureWidget;
}
namespace InterMsg {
struct InterItem;
struct InterSlave;
}

// The item and the pet whose names stand in a line that is being written. They go out as links; the
// server adds the details of the one that was picked last.
struct PickedForLine {
    struct Thing {
        Text name;  // in brackets, as it stands there
        int32_t id = 0, quality = 0, position = chat::noPosition;
    };

    // "choice" is kind, name, id, quality and position. Gives the draft with its name, without that
    // of the former one.
    Text pick(const ValueList& choice, const Text& draft);
    Text withLinks(Text line) const;
    int32_t positionFor(const Text& draft) const;  // while the name stands there, and it lies there

    Thing item, pet;
};

// An emoticon to pick; the template "chatemoticon".
class ChatBiaoQingItemData : public Component {
public:
    enum Served { ChatPanel, HornPanel, FriendChat };

    // All 48 of them.
    static void fill(const AnyNode& grid, const Ref<Node>& blueprint, int32_t type);
    static void append(TextInput& input,
                       const Text& code);  // unless it is full of them, or of words
    void InitType(int32_t served);
    void Click();

    Ref<Sprite> mBiaoQing;
    Text IDName;  // its code
    int32_t type = ChatPanel;
};

// An item of the bag to show in a line; the template "chatbagitem".
class ChatBagItemData : public Component {
public:
    enum Served { ChatPanel, FriendChat };

    // Those of the items that the client knows.
    static void fill(const AnyNode& grid, const Ref<Node>& blueprint,
                     const List<Ref<InterMsg::InterItem>>& items, int32_t type);
    void InitType(int32_t served);
    void Click();

    Ref<TextureWidget> mIcon;
    Ref<Sprite> mIconBg;
    Text mName;
    int32_t Id = 0, Pos = INT32_MAX, mQuality = 0;
    int32_t mType = ChatPanel;

private:
    void show(const InterMsg::InterItem& item);
};

// A pet to show in a line; the template "chatslave".
class ChatSlaveData : public Component {
public:
    enum Served { ChatPanel, FriendChat };

    // All that he has.
    static void fill(const AnyNode& grid, const Ref<Node>& blueprint, int32_t type);
    void SetData(const Ref<InterMsg::InterSlave>& pet);
    void LoadIcon(int32_t iconItem);
    void SendName();

    Ref<Label> mName, mLevel, mScrose;
    Ref<TextureWidget> mIcon;
    int32_t slaveId = -1, mQuality = 0, slaveIndex = INT32_MAX;
    int32_t mType = ChatPanel;
};

// Where a swipe turns the pages of a bag.
class ChatDragBagData : public Component {
public:
    void On_DragStart();
    void On_DragEnd();

    float StartDragPosX = 0;
};

// Its children that have a number for a name show that emoticon.
class FaceParent : public Component {
protected:
    void onEnable() override;
};
