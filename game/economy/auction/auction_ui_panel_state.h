#pragma once

// The pages of the auction: the goods on sale, those that the player follows, those that are
// announced, and the player's own shelf.
enum class AuctionUIPanelState { BuyPanel, AttentionPanel, PublicPanel, ShelvePanel };
