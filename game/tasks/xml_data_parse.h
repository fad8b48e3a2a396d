#pragma once

#include "engine/names.h"

// Follows tasks for the player, and runs the links of texts: "event:", a kind, and its arguments,
// each behind a "_".
class XmlDataParse : public Component {
public:
    void StartToDoTask(int32_t taskid);
    void ParseLinkText(const Text& link_text, const Text& label_text = {}, bool doingtask = false,
                       int32_t seed = 0, bool openfromdetect = false);
    void HotLuaParseLinkText(const List<Text>& parts);  // the kinds that only scripts know

    static inline Ref<XmlDataParse> mInstance;

    int32_t followedTask = 0;

protected:
    void onCreate() override;
};
