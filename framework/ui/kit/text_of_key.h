#pragma once

#include "engine/names.h"

// Gives a label the text that the operator has for a key, in place of the layout's text. On the
// label: `components: {TextOfKey: {key: TITLE_MAIL}}`.
class TextOfKey : public Component {
public:
    Text key;  // the id of a row in words_configDB

protected:
    void onCreate() override;
};
