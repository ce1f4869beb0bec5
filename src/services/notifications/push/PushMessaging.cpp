/*
 * Makes up the token as the SHA-256 of a prefix and the device id, in hex, so it stays the same
 * while the id does; the answer comes inside the call.
 */
#include "services/notifications/push/PushMessaging.h"

#include "engine/services/Crypto.h"
#include "engine/services/Device.h"

void PushMessaging::FetchToken(std::function<void(std::optional<std::string> const& token)> fetched) {
    fetched(Crypto::Hex(Crypto::Sha256("push " + Device::Id())));
}
