#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// A number made of pictures, one for each digit.
class UIMakeNumber : public Component {
public:
    enum class PaddingType { Left, Right, Middle };  // where it stands when it has fewer digits

    Text m_textureNamePrefix = "num_";  // before the digit
    List<Ref<Sprite>> m_numberSprites;  // from left to right
    int32_t m_bitMinValue = 0, m_bitMaxValue = 9;
    int32_t m_number = 0;
    PaddingType m_padding = PaddingType::Right;
    bool m_showFullBits = true;  // zeros in the slots that are left, rather than nothing

    void MakeNumber(int32_t num);
    void SetNumber(int32_t num);  // without showing it

protected:
    void onCreate() override;

private:
    Text m_numStr;
    int32_t m_bitLen = 0, m_numLen = 0;         // slots, digits
    int32_t m_beginIndex = 0, m_endIndex = -1;  // the slots with digits
    float m_positionX = 0;                      // of the node, without padding
};
