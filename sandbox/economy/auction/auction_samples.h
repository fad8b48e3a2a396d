/*
 * Each function puts one panel or list entry of the auction on the screen, filled with sample
 * data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct AuctionSamples : Sample {
    static void auctionshelvepanel();
    static void auctionretrievepanel();
    static void auctiongood();
    static void auctiontag();
    static void auctionsmalltag();
    static void auctionkind();
    static void auctionshelfgood();
    static void auctionplace();
    static void auctionrecord();
};
