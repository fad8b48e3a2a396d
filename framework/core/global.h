#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "protocol/model_serializer.h"

namespace engine {
class Atlas;
class Font;
class Grid;
class Label;
class Material;
class ScreenAnchor;
class ScrollView;
class Shader;
class Sprite;
class Texture;
class TextureWidget;
enum class Effect;
}

namespace CommonSpace {
struct AwardItemNode;
struct ItemNode;
}
namespace InterMsg {
struct InterGhost;
}
namespace InterSource {
class NetLoadData;
}

class GameMsgReceive;
class InterClient;
class UIEffectNode;
class UIMsgReceive;
struct ChatItemParam;
struct ClientGetItemData;
struct CommonAwardInfo;
struct DBReward;
struct FriendChatParam;
struct buff_msgDB;
struct itemdefDB;
struct slave_awakeDB;
enum class NewChatType;
enum class PrivilegeType;

// The state and the services that all features use. Each function is defined in the folder whose
// subject it belongs to; the comment above a group names the file. For an unknown key or row, a
// function that returns a text gives an empty one.
class Global {
public:
    // The session, and the objects of which there is only one.
    static inline Ref<InterClient> mInterClient;          // the connection to the game server
    static inline Ref<UIMsgReceive> uiMsgReceive;         // the in-game controller
    static inline Ref<GameMsgReceive> mGameMsgReceive;    // the world's event processor
    static inline Ref<InterSource::NetLoadData> netload;  // loads resources
    // The nodes of mGameMsgReceive and uiMsgReceive.
    static inline Ref<Node> mGameReceive, mUIReceive;
    // The top right corner of the screen, by which notices are placed.
    static inline Ref<ScreenAnchor> mRTAnchor;
    static inline Text server, serverIP;  // name and address of the chosen server
    static inline int32_t serverPort = 0;
    static inline Text qdcode1, qdcode2;  // codes of the channel, sent at sign-in
    static inline int32_t maxLevel = 0;   // the highest level that the server allows
    static inline int32_t firstcharge_type = 0;
    static inline int32_t hitOutLevel = -1;  // -1 until GetHitOutLevel has read the table

    // The lines of the chat channels, the oldest first. Talks with friends and with other players
    // are found by the partner's role id.
    static inline List<Ref<ChatItemParam>> ZongHeChatList;   // general
    static inline List<Ref<ChatItemParam>> ShiJieChatList;   // world
    static inline List<Ref<ChatItemParam>> GongHuiChatList;  // guild
    static inline List<Ref<ChatItemParam>> DuiWuChatList;    // team
    static inline List<Ref<ChatItemParam>> FuJinChatList;    // nearby
    static inline List<Ref<ChatItemParam>> ZhuBoChatList;    // live hosts
    static inline List<Ref<ChatItemParam>> XiTongChatList;   // system
    static inline Map<int64_t, List<Ref<FriendChatParam>>> FriendChatDic, PrivateChatDic;
    // The client only clears these three when the chat starts. Scripts may use them.
    static inline Text saveLastWords, saveLastName;
    static inline int32_t lastChatType = 0;
    // The channel whose voice messages play in a row.
    static inline NewChatType mAutoChatSoundType = NewChatType(-1);
    static inline int32_t mAutoSoundChatIndex = 0;  // index of the line that plays next

    // Shared fonts and pictures, by name.
    static inline Map<Text, Ref<Font>> FontDic;
    static inline Map<Text, Ref<Atlas>> AtlasDic;
    static inline Map<Text, Text> ProductName;  // logo files by the application's product name
    static inline Ref<Shader> GameClothGhost;   // shows the hero's clothes behind walls

    // What one feature sets and another reads.
    static inline bool isGuideMarry = false;  // the guide opened the marriage panel
    // Set while the frame rate is low: another player's skill then shows an effect only if there
    // are fewer than limitSkillEffectCount.
    static inline bool limitSkillEffectPlay = false;
    static inline int32_t limitSkillEffectCount = 20;
    static inline double LXGJExp = 0;  // experience from the last offline auto-combat
    static inline bool JinJieItemData_Reset_isPopWindow = true;

    // Texts, which are filled when the tables have loaded.
    static inline Text FindRoadTips1, FindRoadTips2, FindRoadTips3;
    static inline Text FindRoadTips4, FindRoadTips5, FindRoadTips6;
    static inline Text TIP_ERROE, TIP_ALREADY;
    static inline Map<int32_t, Text> dic_DropTips;  // by the kind of drop
    // The names of the VIP tiers, by the level at which each begins.
    static inline Map<int32_t, Text> dic_VipName;
    static List<Text> WIFITip;
    static List<Text> mapNeedShowHPBar;  // ids of the maps where players show their health

    // Only scripts use these.
    static inline Ref<Node> mRecieve, mWindowLoginPanel, SelectItemEffect;
    static inline Text serverkey, DetectCacheParam;
    static inline int32_t eightDiagramsLeftMin = 0;
    static inline bool ReplaceWelcomeName = true;

    // framework/core/global_text.cpp: texts and settings by key, with the arguments in the places
    // of {0}, {1} and so on.
    static void JsonSetGlobalText();
    static Text GetTip(const Text& key, const ValueList& args = {});
    static Text NumberToCharacter(int64_t number);  // "三" for 3; above 30 in digits
    static inline List<Text> numerals;  // the characters for 0 to 30; scripts may change them
    static Text GetGlobalConfig(const Text& key, const ValueList& args = {});
    // Shows a floating notice. With isKey, msg is the key of its text.
    static void Alert(Text msg, bool isKey, const ValueList& args = {});
    template<class... Args>
    static Text GetTip(const Text& key, const Args&... args)
    {
        return GetTip(key, ValueList{Value(args)...});
    }
    template<class... Args>
    static Text GetGlobalConfig(const Text& key, const Args&... args)
    {
        return GetGlobalConfig(key, ValueList{Value(args)...});
    }
    template<class... Args>
    static void Alert(const Text& msg, bool isKey, const Args&... args)
    {
        Alert(msg, isKey, ValueList{Value(args)...});
    }
    static void FindRoadTip(const Text& alert);

    // The text grids, which are tables without declared columns. `configName` is a table's name
    // without "DB", `key` names a row, and `keyName` a column. A missing cell is none, not empty.
    static Text Get_newJsonDB_dbName(const Text& configName);
    static Map<Text, Map<int32_t, Text>> Get_newJsonDB_DBValue(const Text& configName);
    static Map<int32_t, Text> Get_newJsonDB_itemValue(const Text& configName, const Text& key);
    static std::optional<Text> Get_newJsonDB_value_byItemValue(const Map<int32_t, Text>& row,
                                                               const Text& keyName);
    static std::optional<Text>
    Get_newJsondb_value_byConfigName(const Text& configName, const Text& key, const Text& keyName);
    static Map<Text, Text> Get_newJsondb_GetAllValueTb_byConfigName(const Text& configName,
                                                                    const Text& keyName);

    static void DebugLog(int32_t logType, const Text& log);
    static void BQDebug(const Text& msg);
    static bool IsDemo();
    static bool IsBQ_APPSTORE();
    static bool IsVietnam();
    static bool GetBranchiEnvironment(const Text& branch);
    static int32_t GetHitOutLevel();  // the hero's level from which his hits knock monsters back
    static void FirstChargeZ();
    static Text GetOpenFirstCharge();
    static void SendPlayerLimitInfo(int32_t realName, int32_t adult);
    static bool IsNull(const Ref<Object>& object);
    static Value GetIDictionary(const Value& object);  // the object if it is a map, or none

    // framework/ui/global_attributes.cpp: names and values of attributes, by the codes in
    // AttriType. An optional job that is 0 means the hero's own.
    static Map<int32_t, int64_t> GetBasicAttribute(int32_t itemID);
    static int64_t GetBasicAttributeValue(int32_t typeId, int32_t attrType);
    static Text GetAttributeName(int32_t type, int32_t job = 0);
    static Text GetJobAttackType(int32_t job);
    static Text GetDBAttriTypeName(int32_t type, bool setJobAtkType = false);
    static Text GetAttributeNameWithSpace(int32_t type, bool addColor = false, int32_t job = 0);
    static Text GetAttributeNum(int32_t type, double number, bool addColor = false);
    static Text GetCommonAttrDesc(int32_t attr_key, double attr_value, bool add_color = false);
    static Text GetSortName(int32_t index);
    static Text GetAttrSortName(int32_t type);
    static int64_t ComputeFightByAttri(const Map<int32_t, int64_t>& attris);
    static Text GetAttrItem(const Ref<itemdefDB>& db);

    // framework/ui/global_levels.cpp: levels, jobs, tiers and portraits.
    static Text GetJobString(int32_t job);
    static Text GetJobSpr(int32_t id);
    static Color GetJobColor(int32_t job);
    static bool IsCharacter(int32_t job);
    static int32_t GetTotalLevel(const Ref<InterMsg::InterGhost>& ig);
    static int32_t GetRebornLevel(int64_t level);
    static int32_t GetReduceLevel(const Ref<InterMsg::InterGhost>& ig);
    static int32_t GetReduceLevel(int32_t rebornLevel, int32_t totalLevel);
    static Text GetTotalLevelString(int64_t totalLevel, bool needShowLevelStr = false,
                                    bool isCharacter = false, bool alwaysShowRebornLevel = false);
    static Text GetVipName(int32_t vip, bool neeedVipSuffix);
    static void InitVipName();
    static int32_t GetVipNameChangeLv(int32_t mlv);
    static int32_t GetVipLv(int32_t mlv);
    static Text GetVipName(int32_t mlv);
    static Text GetVipNameFromDB(int32_t mLv);
    static Text GetPlayerHeadIconName(int32_t id, int32_t sex, int32_t job, bool isMain = false);
    static Text GetSelfHeadIconName(bool isMain = false);
    static Text GetJobHeadIconName(int32_t sex, int32_t job);
    static Text GetBigHeadIcon(int32_t sex, int32_t job);
    static Text GetPlayerHeadIconBgName(int32_t id);
    static Text GetSelfHeadIconBgName();
    static Text GetPlayerChatBubbleName(int32_t id);
    static Text GetSelfChatBubbleName();
    static Text GetRealmName(int32_t RealmLevel);
    static Text GetRealmColor(int32_t RealmLevel);
    static int32_t GetModelType(int32_t avata);

    // game/items/global_rewards.cpp: rewards of tables and messages as item cells show them.
    static List<Ref<CommonAwardInfo>> ParseAwardMsg(int32_t id);
    static List<Ref<CommonAwardInfo>> ParseAwardMsg(const List<Ref<DBReward>>& award);
    static List<Ref<CommonAwardInfo>>
    ParseAwardMsg(const List<Ref<CommonSpace::AwardItemNode>>& award);
    static List<Ref<CommonAwardInfo>> ParseAwardMsg(const List<Ref<CommonSpace::ItemNode>>& award);
    static List<Vec2> SplitItemConfig(const Text& config);
    static List<Vec2> SplitItemConfig2(const Text& config);
    static Text GetDBRewardStr(const Text& jsonName, const Text& id, const Text& key);
    static Text Lua_GetDBRewardStr(const Text& jsonName, const Text& id, const Text& key);
    static void ShowItemTips(int32_t itemId);
    static void ShowItemInsufficientTips(int32_t itemID, bool needShowItemTips = false);
    static void ShowGetItemTips(const List<Ref<ClientGetItemData>>& itemList);
    static Text GetMoneyTypeSpriteName(int32_t itemID);
    static void SetPrice(const Text& sprName, const Text& price, const Ref<Sprite>& spr,
                         const Ref<TextureWidget>& tex, const Ref<Label>& lbl);

    // framework/ui/global_interface.cpp: what every panel does with its widgets. Missing widgets
    // are ignored.
    static void SetGrey(const Ref<Sprite>& sprite, const Ref<Label>& label, bool isGrey,
                        bool isSetEffect, Effect effect);
    static void SetGrey(const Ref<Sprite>& sprite, bool isGrey);
    static void SetGrey(const Ref<TextureWidget>& texture, bool isGrey);
    static void SetGreyRecursively(const Ref<Node>& node, bool isGrey);
    static void SetUISweepLight(const Ref<Sprite>& sprite, bool sweep);
    static void SetUISweepLight(const Ref<TextureWidget>& texture, bool sweep);
    static void SetUISweepLight(const Ref<Sprite>& sprite, const Ref<TextureWidget>& texture,
                                bool sweep);
    static void SetStar(int32_t value, const List<Ref<Sprite>>& star_list, bool show_grey = false);
    static Text ChangeWhiteToMyColor(Text text, Text myColor);
    static float GetScrollBarValue(const Ref<Grid>& grid, const Ref<ScrollView>& scrollView,
                                   const Ref<Node>& itemTrans);
    static void CenterOnScrollView(const Ref<ScrollView>& scrollView, const Ref<Node>& target);
    static float ComputeAndSetUIScale(const Ref<Node>& targetTrans, bool isHeightPriority,
                                      int32_t baseWidth, int32_t baseHeight);
    static void SetUICameraSize(float size);
    static bool IsIPhoneX();
    static bool IsIpadScreen();
    static void UISlideOut();
    static void UISlideIn();
    static void OpenCloseSound();
    // Plays the sound of a click, unless the click has already made another.
    static void soundOfClick(const Ref<Node>& clicked);
    static void CloseButtonSound();
    static void UIOpenSound();
    static void PlayTabSound();
    static void ShowHelp(int32_t id);
    static void ShowHelp(const Text& desc);
    static void SetHelpTitle(const Text& title);

    // framework/ui/global_effects.cpp: movements and effects on the interface.
    static void DoShake(const Ref<Node>& node);
    static void AddSelectTween(const Ref<Node>& node);
    static void DoTurntableAnim(const Ref<Node>& arrow_tf, float end_rat_z, int32_t loop_count,
                                float duration, bool clockwise, const Callback<>& completed = {});
    static Ref<UIEffectNode> ShowUIEffectPanel(const Text& effect_name, float duration,
                                               float interval_time = 0, float begin_delayTime = 0,
                                               bool isScene = false,
                                               const Callback<>& disposed = {});
    static void LoadEffect(const Text& effect_name, const Ref<Sprite>& center_spr,
                           const Callback<Ref<Node>>& loadDoneAction = {});

    // framework/core/global_scene.cpp: scene objects and resources.
    static Ref<Node> FindChild(const Ref<Node>& trans, const Text& goName);
    static Ref<Node> AddWidget(const Ref<Node>& parent, const Ref<Node>& item);
    template<class T>
    static Ref<T> AddWidget(const Ref<Node>& parent, const Ref<Node>& item)
    {
        return AddWidget(parent, item)->template component<T>();
    }
    template<class T>
    static Ref<T> GetComponentInChild(const Ref<Node>& parent, const Text& labelname)
    {
        if (parent)
            for (const Ref<T>& component : parent->template allBelow<T>(true))
                if (component->node()->name() == labelname)
                    return component;
        return nullptr;
    }
    static void DestroyWidget(const Ref<Component>& component);
    static void SetLayer(const Ref<Node>& node, const Text& layername);
    static Ref<Texture> byte2texture(const Bytes& bytes);
    static Ref<Texture> TextAssetToTexture(const Text& path);
    static void RemoveTexResoure(const Ref<Texture>& tex, bool asset);
    static void RemoveTexResoure(const Ref<Material>& mat, bool asset);
    static void DestroyTextureList(const List<Ref<Texture>>& textures);
    static void DestroyMainTexture(const Ref<TextureWidget>& texture, const Ref<Object>& targetObj);
    static void UnloadAsset(const Ref<Object>& asset);
    static void Destroy(const Ref<Object>& object, float delay = 0);
    static void DestroyMaterial(const Ref<Material>& material);
    static void DestroyImmediate(const Ref<Object>& object);
    static void GC_Unload();
    static void SetMainGhostShader(const Ref<Material>& material, bool ismain);
    static void SetMainOcclusion(const Ref<Material>& material, bool ismain);

    // game/world/global_maps.cpp: the special rules of maps, and what the hero does together with
    // another player.
    static bool NeedShowCrossServerFlag();
    static bool NeedHidePlayerHead();
    static bool NeedHideMonsterLevel();
    static bool NeedSetEnemyNameRedColorMaps();
    static bool NeedShowRelive();
    static bool NeedShowEnemyNameMap();
    static bool NeedRotationMap();
    static bool IsShowSingleTaskTag();
    static bool IsInMag(const Text& map_id);
    static Text GetMapID();  // id of the current map, without the suffix of an instance
    static bool IsInCrossServer();
    static Ref<InterMsg::InterGhost> GetMiniPlayer(uint32_t targetID);
    static bool NeedShowDBLevel(const Text& id);
    static bool NeedNowShowPanelTask(int32_t taskId);
    static bool NeedShowSpecialEffectPlantClothID(int32_t clothID);
    static int32_t GetServerAreaChange(int32_t area);
    static int32_t GetPlantIDByName(int32_t plant_id);
    static bool IsDoubleMount(int32_t model_id);
    static void CancelDoubleMount();
    static void CancelDoubleSauan();
    static void CancelDoubleMountBox(int32_t ntype);
    static Text GetDoubleMountModeName(int32_t ntype, const Text& name);
    static int32_t SetMountRateStar(int64_t sum);
    static bool IsMainPlayerInBodyChanging();
    // Returns the key of the setting that the hero joins any team that invites him.
    static Text GetTeamSetKey();

    // game/equipment/global_slots.cpp: names and placeholders of empty equipment slots, by
    // position.
    static Text GetFourSystemEquipNameByPos(int32_t pos);
    static Text GetEquipPosDefaultSpriteName(int32_t Pos);
    static Text GetEquipPosDefaultLabelName(int32_t pos);
    static Text GetSpritPosDefaultTextureName(int32_t Pos);
    static Text GetPetPosDefaultTextureName(int32_t Pos);
    static void OpenSystemEquipSourceUI(int32_t type, int32_t model_z);

    // game/combat/global_skills.cpp: skills, god forms, privileges.
    static Text GetSkillDesc(int32_t skillID, const Text& desc);
    static Text GetSkillDesc(int32_t skillTypeID, int32_t level);
    static Text GetBuffDesc(int32_t buffTypeID, const Text& desc);
    static Ref<buff_msgDB> Get_buff_msgDB(int32_t buffID);
    static void OpenSkillTips(int32_t _skillId, int32_t _type, int32_t _count, int32_t _lv,
                              const List<Text>& _value, const Text& skillName, const Text& desc);
    static bool IsGodsSystemAttackSkill(int32_t skill_id);
    static bool IsGodsSystemActiveSkill(int32_t skill_id);
    static int32_t GetGodsAttackType(int32_t body_id, int32_t skill_id);
    static int32_t GetGodsSkillType(int32_t body_id, int32_t skill_id);
    static int32_t GetGodsAttackSkillID(int32_t body_id, int32_t index);
    static bool IsDragonGodModelId(int32_t modelId);
    static int32_t GetPrivilegeValue(PrivilegeType privilege_id);
    static bool BossPrivilegeIsOpen();
    static Ref<slave_awakeDB> GetSlaveAwakeDBBySlaveIdAndLv(int32_t slave_id, int32_t level);

    // framework/core/global_helpers.cpp
    static Text GetURLEvent(const Text& input);
    static List<int32_t> ControlList(const Text& control);
    static int32_t getControlList(const List<int32_t>& showlist, int32_t start, int32_t conut);
    static int32_t AndOperation(int32_t operateNumA, int32_t operateNumB);
    static int32_t OrOperation(int32_t operateNumA, int32_t operateNumB);
    static int32_t XOrOperation(int32_t operateNumA, int32_t operateNumB);
    static int32_t MoveLeftOperation(int32_t operateNum, int32_t moveIndex);
    static int32_t MoveRightOperation(int32_t operateNum, int32_t moveIndex);
    static int32_t GetBit(int64_t data, int32_t index);
    static int32_t GetBit(int32_t data, int32_t index);
    static int32_t Get_playersystem_lua(int32_t id);
    static bool Auction_IsSameClick(const Text& name);
    static void DeleteSocialMessage();

    // framework/net/lua_messages.cpp: sends a message to one feature of the server. `lua` names the
    // feature, and `msgid` is the feature's own number for the message.
    static void SendLuaMsg(const Text& lua, int32_t msgid, const Value& t);
    template<std::convertible_to<Text> Words = Text>
        requires(!std::same_as<Words, std::nullptr_t>)
    static void SendLuaMsg(const Text& lua, int32_t msgid, const Words& text = {})
    {
        sendText(lua, msgid, text);
    }
    static Ref<Stream> ProtoSerialize(const Ref<Object>& t);
    template<class T>
    static Ref<T> ProtoDeserialize(const Ref<Stream>& source)
    {
        return source ? ModelSerializer().read<T>(source->bytes) : nullptr;
    }

private:
    static void sendText(const Text& lua, int32_t msgid, const Text& text);
    static void playOfInterface(const char* sound);
    static void InitPromptString();
    static int32_t GetIndexLine(int32_t index, int32_t maxPerLine);

    static inline Ref<Material> uiImageMat, uiTextMat;      // draw a widget in grey
    static inline Ref<Material> uiSweepMat, uiTexSweepMat;  // let a light sweep over a widget
    static inline Text lastSound;                           // the last sound of the interface
    static inline double lastSoundTime = -1;
    static inline Text btnName;  // the name that Auction_IsSameClick got last
};
