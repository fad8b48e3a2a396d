#pragma once

#include "engine/names.h"

// Tells the operator's web service how far players get.
class GameHttpReportedManager : public Component {
public:
    static Ref<GameHttpReportedManager> _instance();  // made on first use

    void StartApp();  // once a run

private:
    void send(const Text& code, const List<Text>& more);
    Routine CheckUrlValid(Text url, Text record);

    static inline Ref<GameHttpReportedManager> instance;

    bool StartAppFirst = false;
};
