#include "protocol/model_serializer.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <typeindex>
#include <unordered_map>

using engine::Bytes;
using engine::Object;
using engine::Ref;
using engine::Text;
using engine::Value;
using protocol::CodecFault;
using protocol::EnumType;
using protocol::MessageFile;
using protocol::MessageType;
using protocol::Problem;

namespace {

// A message's key is its place among all messages. These are sorted by their namespaces in this
// order, and within a namespace as in its file.
constexpr std::string_view namespaces =
    " task JinJieProto FriendWndMsg NpcContentSpace SlaveMine SkillUpgrade TalentSystem "
    "QuanMinDaTiSpace IconWindowSpace Npc TaskGuide sjsp bagdepotsystem DeadHelpSysSpace "
    "upgrade tehui spiritPet shopsystem qrhl equippray player_sys_eqp lxmk lxgj itemnotenough "
    "itemRecycle item headIcon guildpack godhoodsystem genius funcsystem fashion djlb dbcz "
    "copy_checkpoint copy amulet alchemy Zdfb WorldBoss Wing WeekSignSpace WeddingParty "
    "Vipwindow Treasure TitleSystem TipsPanelSpace TeamPickUp TaskRunBusiness TaskInfoSpace "
    "TaskGuideDone SupremeBoss SupporResPavilion StoryCopy StoneInlay StarPulse SpiritEquip "
    "SlaveSoulSkill Slave Shenqi SevenDayPacket ServerOperBackClientSpace SendVersion "
    "SecretBoss Sauna SServerGiftSpace RedPoint RedPacket RechargePanelNamespace Realm "
    "PushPanelNamespace PublicProtoSpace PrivilegeCard PowerBoss Plugin PlayerSystemIDSpace "
    "PeakednessFight OnLineSendRechargeCard OnLineReward OnLineMeditation NewGMShop MountBoss "
    "Mount Misc MarrySystem MarriageRing KingKneel JingYanFuBen InfiniteResourse Immortal "
    "IconOpen Guildtree GuildWar GuildSkill GuildHunt GuildDonate GuildBless GroupProto "
    "GrabFlagWar GodsSystem GodSkill GodPowerEquip GameActivity2 GameActivity GMShop "
    "GMRecharge GMPrivilege GMFirstRecharge Fusionsystem FundNamespace FuBenDisplayInfo "
    "FriendProto FlyingShoes FlowerSystem FirstRecharge EquipTreasureHunt EquipFusion "
    "EquipAppendSpirit DragonGod DisItem DigSystem DiamondTurnTable DayGoalsSpace DayDayUp "
    "DanMu DaiBiFuLi ServerInfoProto CrackTool Counterattack Cornucopia ConsignmentAuction "
    "CommonSpace ChangeStronger CashPoint CareerFirstRecharge Bulletin Bosswindow BossTarget "
    "BossPrivilege BossMeet BossAttention BigEvent BeautySystem AwakeSysSpace "
    "AutoPushFunction Arena AnswerQuestion AllTargetSpace Activitywindow AchieveSystem "
    "BossStateDis ";

// Returns the place of the class's namespace in that order. Namespaces that are not listed come
// last.
size_t placeOf(std::string_view className)
{
    const Text name(className.substr(0, className.find('.')));
    return namespaces.find(' ' + name + ' ');
}

// All messages by their keys, and behind them the enumerations that fields use.
struct Model {
    std::vector<const MessageType*> messages;
    std::vector<const EnumType*> enums;
    std::unordered_map<std::type_index, int32_t> knownTypes;

    Model()
    {
        for (const MessageFile* file : protocol::messagesFiles())
            messages.insert(messages.end(), file->begin(), file->end());
        for (const EnumType& type : protocol::messagesEnums())
            enums.push_back(&type);
        enter(messages);
        enter(enums);
    }

    template<class Type>
    void enter(std::vector<const Type*>& types)
    {
        std::multimap<size_t, const Type*> byPlace;
        for (const Type* type : types)
            byPlace.emplace(placeOf(type->name), type);
        std::ranges::copy(byPlace | std::views::values, types.begin());
        for (const Type* type : types)
            knownTypes.emplace(type->info, int32_t(knownTypes.size()));
    }

    const MessageType* message(int32_t key) const
    {
        return size_t(key) < messages.size() ? messages[size_t(key)] : nullptr;
    }
    const EnumType* enumeration(int32_t key) const
    {
        const size_t index = size_t(key) - messages.size();
        return key >= 0 && index < enums.size() ? enums[index] : nullptr;
    }
};

const Model& model()
{
    static const Model model;
    return model;
}

// Returns the message in a value, or none if the value is empty. Throws a fault if the value is
// something else than such a message.
Ref<Object> messageOf(const Value& value, const MessageType& type)
{
    if (value && !value.is<Ref<Object>>())
        throw CodecFault(Problem::WrongClass, std::string("a plain value is no ") + type.name);
    const auto object = value.to<Ref<Object>>();
    if (object && typeid(*object) != type.info)
        throw CodecFault(Problem::WrongClass, std::string("this object is no ") + type.name);
    return object;
}

}

int32_t ModelSerializer::GetKeyImpl(const std::type_info& type) const
{
    const auto found = model().knownTypes.find(type);
    return found == model().knownTypes.end() ? -1 : found->second;
}

void ModelSerializer::Serialize(int32_t key, const Value& object, protocol::Writer& writer) const
{
    if (const MessageType* type = model().message(key)) {
        if (const Ref<Object> message = messageOf(object, *type))
            writer.write(message.get(), *type);
        else
            throw CodecFault(Problem::NoMessage, std::string("there is no ") + type->name);
    } else if (const EnumType* type = model().enumeration(key)) {
        if (!object)
            throw CodecFault(Problem::NoMessage, std::string("there is no ") + type->name);
        if (!object.is<int32_t>())
            throw CodecFault(Problem::WrongClass, std::string("this is no ") + type->name);
        writer.writeEnum(object.exact<int32_t>(), type->size);
    }
}

Value ModelSerializer::Deserialize(int32_t key, const Value& object, protocol::Reader& reader) const
{
    if (const MessageType* type = model().message(key)) {
        Ref<Object> message = messageOf(object, *type);
        if (!message)
            message = type->create();
        reader.read(message.get(), *type);
        return message;
    }
    if (const EnumType* type = model().enumeration(key)) {
        if (object && !object.is<int32_t>())
            throw CodecFault(Problem::WrongClass, std::string("this is no ") + type->name);
        return reader.readEnum(type->size);
    }
    return {};
}

Bytes ModelSerializer::write(const Value& root) const
{
    protocol::Writer writer;
    if (!root)
        throw CodecFault(Problem::NoMessage, "there is no message to write");
    if (root.is<Text>())
        writer.write(root.exact<Text>());
    else {
        const auto object = root.is<Ref<Object>>() ? root.exact<Ref<Object>>() : nullptr;
        const MessageType* type = object ? model().message(GetKeyImpl(typeid(*object))) : nullptr;
        if (!type)
            throw CodecFault(Problem::UnknownClass, "only messages and texts can be sent");
        writer.write(object.get(), *type);
    }
    return writer.bytes();
}
