#pragma once

#include "engine/names.h"

namespace engine {
class Label;
class Panel;
class Table;
}

// A short notice, such as what the player has just got.
struct MessageTip : Object {
    enum class MessageType { System, Get, Lose };

    MessageType mType = MessageType::System;
    Text mMessage;
    int32_t mId = 0;  // of its icon
};

// One row of the chat box.
class ChatMessageChatText : public Component {
public:
    Ref<Label> line_lbl;
};

// Of the chat, so far the server's notices, and the newest of them in the main screen's box.
class ChatMessage : public Component {
public:
    void ShowSystemMessage(const ValueMap& notice);  // "msg"; "lv" and "flags" say where it goes
    static void OpenPrivatePanel(const ValueMap& player);
    void GetMoneyMessage(const ValueMap& change);
    void AddtipMess(const Ref<MessageTip>& tip);
    void Clear();
    void ClearChatText();

    List<Ref<ChatMessageChatText>> ChatTextList;  // from the top down
    Ref<Node> ChatButton;
    Ref<Panel> MessPanel;
    Ref<Table> mMessTable;
    List<Text> RecieveMessage;  // what the rows show, the oldest first

private:
    void addLine(const Text& line);
    void fillRows();
    static void keepWarMail(const Text& text);
};
