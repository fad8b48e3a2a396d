#pragma once

#include "engine/scene/component.h"

namespace engine {

// Stands beside a label on a dark ground. Colour marks that were chosen for paper are printed
// light enough to be read there; the text keeps them as they are.
class LightInk : public Component {
public:
    static Color lightened(Color ink);  // with white, as far as it takes
};

}
