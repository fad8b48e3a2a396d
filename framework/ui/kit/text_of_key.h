#pragma once

#include "engine/names.h"

// On a label, `components: {TextOfKey: {key: TITLE_MAIL}}`: the operator's text takes the place of
// the layout's.
class TextOfKey : public Component {
public:
    Text key;  // of words_configDB

protected:
    void onCreate() override;
};
