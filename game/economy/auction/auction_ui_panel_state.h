#pragma once

// The view of the auction that has asked the server.
enum class AuctionUIPanelState { BuyPanel, AttentionPanel, PublicPanel, ShelvePanel };
