#pragma once

#include "device/channel_user_info.h"

// A purchase while the web-pay service is asked about it.
struct WebPayCallInfo : Object {
    Text payUrl;
    Ref<Orvel::ChannelUserInfo> user_info;
    Text order_id;
    Text product_id;
    float amount = 0;
};

// The answer of the web-pay service.
struct WebPayInfo : Object {
    int32_t ret = -1;  // 0 accepts the purchase
    Text msg;
    int32_t wptype = -1;  // 0: the channel takes the money; else the web page in `data` does
    Text data;
};
