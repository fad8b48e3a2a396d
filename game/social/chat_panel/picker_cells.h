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

// The item and the pet that the player shows in the line he writes. Their names are sent as links.
// The server adds details only for the one that was picked last.
struct PickedForLine {
    struct Thing {
        Text name;  // in brackets, as it stands in the line
        int32_t id = 0, quality = 0, position = chat::noPosition;
    };

    // The choice is a list of kind, name, id, quality and position. Returns the draft with the new
    // name at its end. It replaces the name of the last item, or of the last pet.
    Text pick(const ValueList& choice, const Text& draft);
    Text withLinks(Text line) const;
    // Returns the position of the item or pet that was picked last. If the draft no longer names
    // it, or an item has left its place, this is noPosition.
    int32_t positionFor(const Text& draft) const;

    Thing item, pet;
};

// An emoticon in the picker. Its template is "chatemoticon".
class ChatBiaoQingItemData : public Component {
public:
    enum Served { ChatPanel, HornPanel, FriendChat };

    // Shows all 48 emoticons.
    static void fill(const AnyNode& grid, const Ref<Node>& blueprint, int32_t type);
    // Adds an emoticon's code to the input, unless the input is full or holds too many emoticons.
    static void append(TextInput& input, const Text& code);
    void InitType(int32_t served);
    void Click();

    Ref<Sprite> mBiaoQing;
    Text IDName;  // its code, such as "#12$"
    int32_t type = ChatPanel;
};

// An item of the bag in the picker. Its template is "chatbagitem".
class ChatBagItemData : public Component {
public:
    enum Served { ChatPanel, FriendChat };

    // Shows those of the items that the client knows.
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

// A pet in the picker. Its template is "chatslave".
class ChatSlaveData : public Component {
public:
    enum Served { ChatPanel, FriendChat };

    // Shows all pets that the player has.
    static void fill(const AnyNode& grid, const Ref<Node>& blueprint, int32_t type);
    void SetData(const Ref<InterMsg::InterSlave>& pet);
    void LoadIcon(int32_t iconItem);
    void SendName();

    Ref<Label> mName, mLevel, mScrose;
    Ref<TextureWidget> mIcon;
    int32_t slaveId = -1, mQuality = 0, slaveIndex = INT32_MAX;
    int32_t mType = ChatPanel;
};

// An area where the player swipes to turn the pages of the bag.
class ChatDragBagData : public Component {
public:
    void On_DragStart();
    void On_DragEnd();

    float StartDragPosX = 0;
};

// Shows emoticons: each child whose name is a number gets the emoticon of that number.
class FaceParent : public Component {
protected:
    void onEnable() override;
};
