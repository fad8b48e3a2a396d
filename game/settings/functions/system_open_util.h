#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "settings/functions/function_id.h"

class Menu;
struct system_openDB;

bool isFunctionOpen(int32_t function);  // 0, no function at all, is open

// Every feature has a function id. This tells whether one is open to the player, and opens it.
class SystemOpenUtil {
public:
    static bool CheckUIDOpen(const Text& uid);  // no function at all, "" or "0", is open
    static bool CheckSystemOpen(int32_t uid);   // the server's version has it
    static bool CheckSpecialForceOpenID(int32_t key);
    static bool CheckOpenEffect(int32_t uid);     // its icon glows as a new one
    static int32_t GetUIDOPenLevel(int32_t uid);  // 0 when it is unknown
    static Text GetUIDErrorText(int32_t uid);     // why it is closed, for the player
    static Ref<system_openDB> GetSystemOpenDef(const Text& uid);
    static bool IsThirdPartSkipAddrPanelID(int32_t uid);  // it stands for a web page
    static bool CheckBigNewEventCanOpen();                // on this map
    // False when the player's team, or his lack of one, has opened the other team function instead.
    static bool CheckOpenTeam(int32_t uid, const Value& param = {}, bool skipzhiyin = false,
                              const Callback<Value>& closeCallack = {});

    // open_function.cpp: tells the player when it is closed, or has no panel in this client.
    // `skipzhiyin` skips its guide.
    static void OpenPanel(int32_t uid, const Value& param = {}, bool skipzhiyin = false,
                          const Callback<Value>& closeCallack = {}, int32_t model_z = 0);
    // The first open tab of a menu file.
    static void OpenSystem(const Text& jsonName, int32_t uid, const Value& param = {},
                           bool skipzhiyin = false, const Callback<Value>& closeCallBack = {});
    static void OpenHotluaPanel(int32_t uid, const Value& param);  // a panel of the scripts
    static void SetUIEffectNode(int32_t uid);   // its effect over the screen ends the last one
    static void ClosePanel(int32_t uid);        // 0 closes all
    static void HotluaClosePanel(int32_t uid);  // for scripts: the ids that are unknown here

    // enter_activity.cpp: ids from 1001 on are functions. Most take the link to their NPC.
    static void EnterActivity(int32_t uid, const Value& param = {});
    static bool CheckActivityOpen(int32_t uid);  // tells the player the level that he lacks
    static Text GetNPCPos(int32_t key);          // the link of a row of ActivitywindowDB
    static Routine ChnageMapLineDoneGoToNPC(Text NPC);
    // For scripts: an activity that is unknown here, and one that was refused.
    static void EnterHotluaActivity(int32_t uid, const Value& param);
    static void EnterHotluaActivityError(int32_t uid, const Value& param);

    // Where tabbed windows show a function: the menu file, and the tab in it.
    static Text GetBqWindowPanelName(int32_t uid);
    static Text GetBqWindowPanelId(int32_t uid);
    static void ClearBqWindowPanelNameDic();
    static void SetSpecialBqWindowPanelNameDic(const Text& key, const List<int32_t>& ids);
    static void SetBqWindowPanelNameDic(const Text& key, const Ref<Menu>& menu);

    static inline Map<int32_t, Text> bqWindowPanelNameDic;
    static inline int32_t enterOpenUIID = 0;  // to be opened when the player has left a dungeon
};
