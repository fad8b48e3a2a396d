#pragma once

#include "engine/names.h"

// Tells the operator's web service how far players get. Nobody waits for a report, and a lost one
// isn't sent again.
class GameHttpReportedManager : public Component {
public:
    static Ref<GameHttpReportedManager> _instance();  // made on first use

    // The steps into the game. Each is reported once in a run.
    void StartApp();
    void ReportedFirstPHPLogBegin();  // the init query
    void ReportedFirstPHPLogEnd();
    void ReportedUpdateAssPHPLogBeging();
    void ReportedUpdateAssPHPLogEnd();
    void ReportedVerifyPHPLogBeging();
    void ReportedVerifyPHPLogEnd();
    void ReportedLoginGameServerLogBegin();
    void ReportedLoginGameServerLogEnd();
    void ReportedJoinSceneLog();

    // These are reported every time.
    void ReportedCreateRoleLogBegin();
    void ReportedCreateRoleLogEnd(const ValueMap& characterDic);  // takes the server's reply
    void ReportedJoinSceneSystemType();  // tells the game server which system the client runs on
    void ReportedRoleLoginLog();
    void ReportedRoleDataUpdateLog();
    void ChatLog(const Text& chatType, const Text& content, const Text& FriendID,
                 const Text& FriendName);

private:
    void sendOnce(bool& sent, const ValueList& record);
    void send(const ValueList& record, const Map<Text, Text>& moreFields = {});
    Routine CheckUrlValid(Text url, Map<Text, Text> dic);  // sends the fields of a form

    static inline Ref<GameHttpReportedManager> instance;

    bool StartAppFirst = false;
    bool ReportedFirstPHPBegin = false, ReportedFirstPHPEnd = false;
    bool ReportedUpdateAssBeging = false, ReportedUpdateAssEnd = false;
    bool ReportedVerifyBeging = false, ReportedVerifyEnd = false;
    bool gameServerLoginSucceedFirstBegin = false, gameServerLoginSucceedFirstEnd = false;
    bool joinSceneFirst = false;
};
