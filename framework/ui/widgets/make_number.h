#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// A number made of pictures, one for each digit.
class UIMakeNumber : public Component {
public:
    enum class PaddingType { Left, Right, Middle };  // where a number with fewer digits stands

    Text m_textureNamePrefix = "num_";  // the part of the pictures' names before the digit
    List<Ref<Sprite>> m_numberSprites;  // from left to right
    int32_t m_bitMinValue = 0, m_bitMaxValue = 9;
    int32_t m_number = 0;
    PaddingType m_padding = PaddingType::Right;
    bool m_showFullBits = true;  // shows zeros in the slots that are left

    void MakeNumber(int32_t num);
    void SetNumber(int32_t num);  // sets the number without showing it

protected:
    void onCreate() override;

private:
    Text m_numStr;
    int32_t m_bitLen = 0, m_numLen = 0;         // how many slots and digits there are
    int32_t m_beginIndex = 0, m_endIndex = -1;  // the first and the last slot with a digit
    float m_positionX = 0;                      // the node's place without padding
};
