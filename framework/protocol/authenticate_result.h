/*
 * Gives the codes as plain int32_t constants, so they compare directly with a received number: 100
 * alone means success, and 101 to 106 each name one cause of failure.
 */
#pragma once

#include <cstdint>

namespace InterMsg {

// How the game server answers an authentication.
struct AuthenticateResult {
    static constexpr int32_t cResAuthenticateResultSucc = 100;
    static constexpr int32_t cResAuthenticateResultErrorSystem = 101;
    static constexpr int32_t cResAuthenticateResultErrorSessionIDError = 102;
    static constexpr int32_t cResAuthenticateResultErrorReqError = 103;
    static constexpr int32_t cResAuthenticateResultErrorAuthTypeError = 104;
    static constexpr int32_t cReqAuthenticateResultErrorSessionTimeOut = 105;
    static constexpr int32_t cReqAuthenticateResultErrorServerFullError = 106;
};

}
