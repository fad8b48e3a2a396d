#pragma once

// The veteran is offered the best pieces of his bag, one after the other, and puts each on after
// ten seconds. This closes the prompt until none is left.
void declineBetterPieces();
