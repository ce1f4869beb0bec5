// The older services of the game's backend: inventory, leagues, support. Every request carries the player's token.
//
//     WebController::SendRequest({.endpointUrl = "/leagues/current", .OnComplete = Read, .sendType =
//     TarvRequestType::GET});
#pragma once
#include "core/web/legacy/TarvRequest.h"

namespace WebController {

// Once, when the game starts.
void Initialize(std::string const& endPoint);
// In place of the random one that the requests start with.
void SetUserId(std::string const& userId);

// Empty while nobody is signed in.
std::string AccessToken();

void SendRequest(Tarv::Library::Web::WebRequest request);

// Hears of what went wrong while the device was online; the request is missing when its path was empty.
inline std::function<void(Tarv::Library::Web::WebRequest const&, Tarv::Library::Web::TarvRequest const*)>
    OnFailedRequest;

}
