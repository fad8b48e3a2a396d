/*
 * Encodes and decodes messages by a numeric key for their class. The keys come from one Model,
 * built at first use from the list of known classes and the descriptions of messages and
 * enumerations. GetKeyImpl() leads from a C++ type to its key, Serialize() and Deserialize() lead
 * from a key to the description that the Writer or Reader works by, and write() joins both steps
 * for a whole payload. Objects are checked against the description first, because their fields are
 * reached by offset.
 */
#include "protocol/model_serializer.h"

#include <map>
#include <sstream>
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

// Each known class has its key for good. The first keys belong to these namespaces, each with the
// number of its messages, and the last two to enumerations. New classes get the keys behind them,
// also those at the end of a known namespace.
constexpr char knownClasses[] =
    "task 1 JinJieProto 2 FriendWndMsg 4 NpcContentSpace 4 SlaveMine 8 SkillUpgrade 1 "
    "TalentSystem 3 QuanMinDaTiSpace 11 IconWindowSpace 1 Npc 3 TaskGuide 1 sjsp 1 "
    "bagdepotsystem 2 DeadHelpSysSpace 4 upgrade 2 tehui 2 spiritPet 10 shopsystem 4 qrhl 3 "
    "equippray 4 player_sys_eqp 4 lxmk 6 lxgj 1 itemnotenough 2 itemRecycle 12 item 13 "
    "headIcon 6 guildpack 14 godhoodsystem 8 genius 4 funcsystem 16 fashion 21 djlb 2 dbcz 2 "
    "copy_checkpoint 13 copy 7 amulet 3 alchemy 7 Zdfb 7 WorldBoss 5 Wing 17 WeekSignSpace 3 "
    "WeddingParty 8 Vipwindow 16 Treasure 7 TitleSystem 7 TipsPanelSpace 2 TeamPickUp 4 "
    "TaskRunBusiness 15 TaskInfoSpace 13 TaskGuideDone 4 SupremeBoss 6 SupporResPavilion 4 "
    "StoryCopy 11 StoneInlay 14 StarPulse 4 SpiritEquip 6 SlaveSoulSkill 4 Slave 50 Shenqi 22 "
    "SevenDayPacket 2 ServerOperBackClientSpace 1 SendVersion 1 SecretBoss 6 Sauna 10 "
    "SServerGiftSpace 5 RedPoint 2 RedPacket 16 RechargePanelNamespace 7 Realm 5 "
    "PushPanelNamespace 2 PublicProtoSpace 2 PrivilegeCard 6 PowerBoss 5 Plugin 6 "
    "PlayerSystemIDSpace 2 PeakednessFight 17 OnLineSendRechargeCard 1 OnLineReward 2 "
    "OnLineMeditation 2 NewGMShop 9 MountBoss 7 Mount 34 Misc 30 MarrySystem 30 MarriageRing 5 "
    "KingKneel 1 JingYanFuBen 5 InfiniteResourse 4 Immortal 5 IconOpen 3 Guildtree 6 "
    "GuildWar 15 GuildSkill 4 GuildHunt 3 GuildDonate 5 GuildBless 2 GroupProto 1 "
    "GrabFlagWar 17 GodsSystem 12 GodSkill 14 GodPowerEquip 19 GameActivity2 177 "
    "GameActivity 47 GMShop 4 GMRecharge 5 GMPrivilege 9 GMFirstRecharge 4 Fusionsystem 1 "
    "FundNamespace 2 FuBenDisplayInfo 31 FriendProto 3 FlyingShoes 2 FlowerSystem 9 "
    "FirstRecharge 3 EquipTreasureHunt 6 EquipFusion 4 EquipAppendSpirit 2 DragonGod 13 "
    "DisItem 4 DigSystem 4 DiamondTurnTable 6 DayGoalsSpace 7 DayDayUp 9 DanMu 6 DaiBiFuLi 4 "
    "ServerInfoProto 18 CrackTool 2 Counterattack 4 Cornucopia 5 ConsignmentAuction 19 "
    "CommonSpace 7 ChangeStronger 2 CashPoint 7 CareerFirstRecharge 9 Bulletin 2 Bosswindow 11 "
    "BossTarget 14 BossPrivilege 3 BossMeet 1 BossAttention 6 BigEvent 6 BeautySystem 8 "
    "AwakeSysSpace 2 AutoPushFunction 1 Arena 13 AnswerQuestion 11 AllTargetSpace 8 "
    "Activitywindow 8 AchieveSystem 14 BossStateDis 2 copy.MateState 1 "
    "Vipwindow.VipLevelType 1";

// All messages, and the enumerations that their fields use, by their keys.
struct Model {
    // Messages and enumerations draw their keys from one sequence, so a key is in one of these two
    // maps at most. Both hold pointers to the descriptions, which must outlive the Model.
    std::unordered_map<int32_t, const MessageType*> messages;
    std::unordered_map<int32_t, const EnumType*> enums;
    std::unordered_map<std::type_index, int32_t> knownTypes;

    // Inside a namespace the keys follow the order in which messagesFiles() lists the types, so
    // moving a message in its schema file changes its key.
    Model()
    {
        std::map<std::string, std::pair<int32_t, int32_t>> kept;  // the next key, and the end
        int32_t next = 0, count = 0;
        std::istringstream list(knownClasses);
        // Each name gets a block of keys as long as its number. "task 1 JinJieProto 2 FriendWndMsg
        // 4" gives task {0, 1}, JinJieProto {1, 3} and FriendWndMsg {3, 7}, and `next` ends behind
        // the last block.
        for (std::string name; list >> name >> count; next += count)
            kept[name] = {next, next + count};
        const auto enter = [&](auto& types, const auto& type, const std::string& name) {
            // A name that isn't in the list gets {0, 0} here, so its types take their keys from
            // `next`, as do those that no longer fit into their block. The first two messages of
            // JinJieProto get 1 and 2; for a third, 3 < 3 fails.
            auto& [own, end] = kept[name];
            const int32_t key = own < end ? own++ : next++;
            // The address is kept, so `type` has to be a reference to the description itself and
            // not to a copy.
            types.emplace(key, &type);
            knownTypes.emplace(type.info, key);
        };
        for (const MessageFile* file : protocol::messagesFiles())
            for (const MessageType* type : *file) {
                // Messages share the block of their namespace, the part before the dot:
                // "Mount.S_C_MountData" takes a key of "Mount".
                const std::string name = type->name;
                enter(messages, *type, name.substr(0, name.find('.')));
            }
        // Enumerations come last and are looked up by their whole name, so "copy.MateState" uses
        // its own block and none of the keys of "copy".
        for (const EnumType& type : protocol::messagesEnums())
            enter(enums, type, type.name);
    }

    const MessageType* message(int32_t key) const
    {
        const auto found = messages.find(key);
        return found == messages.end() ? nullptr : found->second;
    }
    const EnumType* enumeration(int32_t key) const
    {
        const auto found = enums.find(key);
        return found == enums.end() ? nullptr : found->second;
    }
};

const Model& model()
{
    // Built during the first call and only read afterwards. The language lets one thread build it
    // while others wait.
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
    // The offsets in `type` are those of this one class, so the class must match exactly; a
    // derived class is refused too.
    if (object && typeid(*object) != type.info)
        throw CodecFault(Problem::WrongClass, std::string("this object is no ") + type.name);
    return object;
}

}

int32_t ModelSerializer::GetKeyImpl(const std::type_info& type) const
{
    const auto found = model().knownTypes.find(type);
    // Keys count from 0, so -1 leads to no description in Model::message() or
    // Model::enumeration().
    return found == model().knownTypes.end() ? -1 : found->second;
}

void ModelSerializer::Serialize(int32_t key, const Value& object, protocol::Writer& writer) const
{
    if (const MessageType* type = model().message(key)) {
        // messageOf() has already thrown for a wrong class, so a null reference here means that
        // the value was empty.
        if (const Ref<Object> message = messageOf(object, *type))
            writer.write(message.get(), *type);
        else
            throw CodecFault(Problem::NoMessage, std::string("there is no ") + type->name);
    } else if (const EnumType* type = model().enumeration(key)) {
        if (!object)
            throw CodecFault(Problem::NoMessage, std::string("there is no ") + type->name);
        // An enumeration travels as a bare int32_t. Its size goes along to the writer, because the
        // number itself doesn't tell which enumeration it belongs to.
        if (!object.is<int32_t>())
            throw CodecFault(Problem::WrongClass, std::string("this is no ") + type->name);
        writer.writeEnum(object.exact<int32_t>(), type->size);
    }
}

Value ModelSerializer::Deserialize(int32_t key, const Value& object, protocol::Reader& reader) const
{
    if (const MessageType* type = model().message(key)) {
        Ref<Object> message = messageOf(object, *type);
        // Reading into a given object merges: fields missing from the data keep their values, and
        // lists grow behind their old items.
        if (!message)
            message = type->create();
        reader.read(message.get(), *type);
        return message;
    }
    if (const EnumType* type = model().enumeration(key)) {
        // The old value is only checked for its type. The result comes from the reader alone.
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
    // A text has no MessageType, so it has to be handled before the search for a class.
    if (root.is<Text>())
        writer.write(root.exact<Text>());
    else {
        // A plain value, such as a number, becomes a null object here and so ends in the same
        // fault as an unknown class. Table rows end there too: they are messages by their base,
        // but Model gives keys only to the types of messagesFiles().
        const auto object = root.is<Ref<Object>>() ? root.exact<Ref<Object>>() : nullptr;
        const MessageType* type = object ? model().message(GetKeyImpl(typeid(*object))) : nullptr;
        if (!type)
            throw CodecFault(Problem::UnknownClass, "only messages and texts can be sent");
        writer.write(object.get(), *type);
    }
    return writer.bytes();
}
