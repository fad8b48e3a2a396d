/*
 * Writes the index, unchanged, into the label on the row's own node.
 */
#include "sandbox/samples/number_row.h"

#include "engine/widgets/label.h"

void NumberRow::DataConfig(int32_t index)
{
    node()->component<Label>()->setText(std::to_string(index));
}
