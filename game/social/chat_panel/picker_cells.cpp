#include "social/chat_panel/picker_cells.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/platform/input.h"
#include "engine/scene/collider.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "messages/Slave.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "protocol/records/slave.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"

Text PickedForLine::pick(const ValueList& choice, const Text& draft)
{
    enum { AnItem, APet };
    const auto number = [&](int32_t field) { return BQUtil::ParseInt(textOf(choice[field])); };
    if (choice.size() < 5 || (number(0) != AnItem && number(0) != APet))
        return draft;
    item.position = pet.position = chat::noPosition;
    Thing& picked = number(0) == AnItem ? item : pet;
    const Text rest = picked.name.empty() ? draft : replaceAll(draft, picked.name, "");
    picked = {"[" + textOf(choice[1]) + "]", number(2), number(3), number(4)};
    return rest + picked.name;
}

Text PickedForLine::withLinks(Text line) const
{
    for (const Thing& thing : {item, pet})
        line = chat::withItemLink(line, thing.name, thing.id, thing.quality);
    return line;
}

int32_t PickedForLine::positionFor(const Text& draft) const
{
    const auto isNamed = [&](const Thing& thing) {
        return thing.position != chat::noPosition && draft.find(thing.name) != Text::npos;
    };
    if (isNamed(pet))
        return pet.position;
    const Ref<InterMsg::InterItem> held = isNamed(item) ? itemFace::heldAt(item.position) : nullptr;
    return held && held->mTypeID == item.id ? item.position : chat::noPosition;
}

void ChatBiaoQingItemData::fill(const AnyNode& grid, const Ref<Node>& blueprint, int32_t type)
{
    constexpr int32_t emoticons = 48;
    int32_t number = 0;
    for (const auto& cell : showRows<ChatBiaoQingItemData>(grid, blueprint, emoticons)) {
        const Text name = std::to_string(++number);
        cell->node()->setName("face" + name);
        cell->mBiaoQing->setSpriteName(name);
        cell->IDName = "#" + name + "$";
        cell->InitType(type);
    }
}

void ChatBiaoQingItemData::append(TextInput& input, const Text& code)
{
    const Text draft = input.value();
    if (chat::hasTooManyEmoticons(draft))
        return Global::Alert("ALERT_CHAT_EMOJI_NUM_LIMITED", true);
    input.setValue(draft + code);
    if (!input.value().ends_with(code))  // the field was full, and part of a code is no emoticon
        input.setValue(draft);
}

void ChatBiaoQingItemData::InitType(int32_t served)
{
    type = served;
}

void ChatBiaoQingItemData::Click()
{
    if (type == ChatPanel)
        MsgDispatch::SendMsg("ChatPanel_GetBiaoQingName", IDName, true);
    else if (type == HornPanel)
        MsgDispatch::SendMsg("ChatHornPanel_GetBiaoQingName", IDName, true);
    else if (type == FriendChat)
        MsgDispatch::SendMsg("FriendData_GetBiaoQingName", IDName, true);
}

void ChatBagItemData::fill(const AnyNode& grid, const Ref<Node>& blueprint,
                           const List<Ref<InterMsg::InterItem>>& items, int32_t type)
{
    using Item = Ref<InterMsg::InterItem>;
    const List<Item> known = items.clone();
    known.removeIf([](const Item& item) { return !InterClient::mItemDesp2.has(item->mTypeID); });
    showRows<ChatBagItemData>(grid, blueprint, known,
                              [type](ChatBagItemData& cell, const Item& item) {
                                  cell.InitType(type);
                                  cell.show(*item);
                              });
}

void ChatBagItemData::show(const InterMsg::InterItem& item)
{
    constexpr int32_t frameSize = 68;
    const itemdefDB& row = *InterClient::mItemDesp2.at(item.mTypeID)->DB;
    mName = row._name;
    Id = row._item_id;
    mQuality = row._quality;
    Pos = item.mPosition;
    node()->setName("item" + std::to_string(Id));
    showItemPicture(mIcon, row);
    EquipUtil::SetItemQua(mIconBg, mQuality, frameSize);
}

void ChatBagItemData::InitType(int32_t served)
{
    mType = served;
}

void ChatBagItemData::Click()
{
    constexpr int32_t anItem = 0;
    const ValueList pick{anItem, mName, Id, mQuality, Pos};
    if (mType == ChatPanel)
        MsgDispatch::SendMsg("ChatPanel_GetIconName", pick, true);
    else if (mType == FriendChat)
        MsgDispatch::SendMsg("FriendData_GetIconName", pick, true);
}

// Describes a pet for its cell. The pet's egg lends the cell its icon, and stands for the pet in a
// link.
static Ref<InterMsg::InterSlave> cardOf(const LogicLibrary::PetData& pet)
{
    const Slave::sSlaveExtraData& state = pet.state();
    const auto card = make<InterMsg::InterSlave>();
    card->strName = state.nName;
    card->nLevel = state.nLevel;
    card->nScore = int32_t(std::min<int64_t>(state.nCE, INT32_MAX));
    card->nIconID = pet.pet_baseDB->_egg_id;
    card->nPos = pet.sSlaveInfo->nPosition;
    return card;
}

void ChatSlaveData::fill(const AnyNode& grid, const Ref<Node>& blueprint, int32_t type)
{
    using Pet = Ref<LogicLibrary::PetData>;
    const List<Pet> pets = ModelManager::Get<LogicLibrary::PetSystemLogic>()->petDataDict.values();
    pets.removeIf([](const Pet& pet) {
        return !pet->isOwned() || !InterClient::mItemDesp2.has(pet->pet_baseDB->_egg_id);
    });
    showRows<ChatSlaveData>(grid, blueprint, pets, [type](ChatSlaveData& cell, const Pet& pet) {
        cell.mType = type;
        cell.SetData(cardOf(*pet));
        cell.mQuality = InterClient::mItemDesp2.at(cell.slaveId)->DB->_quality;
    });
}

void ChatSlaveData::SetData(const Ref<InterMsg::InterSlave>& pet)
{
    mName->setText(Global::GetTip("C_S_D_11297") + pet->strName);
    mLevel->setText(Global::GetTip("J_J_I_3") + std::to_string(pet->nLevel));
    mScrose->setText(Global::GetTip("C_S_P_2") + std::to_string(pet->nScore));
    slaveId = pet->nIconID;
    mQuality = EquipUtil::type2qua(pet->nType);
    slaveIndex = pet->nPos;
    LoadIcon(slaveId);
}

void ChatSlaveData::LoadIcon(int32_t iconItem)
{
    showItemPicture(mIcon, *InterClient::mItemDesp2.at(iconItem)->DB);
}

void ChatSlaveData::SendName()
{
    constexpr int32_t aPet = 1;
    MsgDispatch::SendMsg(mType == FriendChat ? "FriendData_GetIconName" : "ChatPanel_GetIconName",
                         ValueList{aPet, mName->text(), slaveId, mQuality, slaveIndex});
}

void ChatDragBagData::On_DragStart()
{
    StartDragPosX = Ui::currentTouch().position.x;
}

void ChatDragBagData::On_DragEnd()
{
    const float x = Ui::currentTouch().position.x;
    if (x > StartDragPosX)
        MsgDispatch::SendMsg("ChatBag_PageUp", {}, true);
    else if (x < StartDragPosX)
        MsgDispatch::SendMsg("ChatBag_PageDown", {}, true);
}

void FaceParent::onEnable()
{
    for (const Ref<Node>& face : node()->children())
        if (BQUtil::ParseInt(face->name(), -1) >= 0) {
            face->component<Sprite>()->setSpriteName(face->name());
            face->component<BoxCollider>()->size = {70, 70, 0};
        }
}
