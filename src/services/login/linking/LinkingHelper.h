// Adds a way to sign in to the player's account, or takes one away. When the credential belongs to another account, a
// resolver may decide that this one keeps it.
#pragma once
#include "services/login/providers/IAuthProvider.h"

namespace Com::Tarv::Pelm {

class ConflictResolver;

class LinkingHelper : public std::enable_shared_from_this<LinkingHelper> {
public:
    using OnLinked = IAuthProvider::OnLinked;

    explicit LinkingHelper(std::shared_ptr<ConflictResolver> resolver = nullptr)
        : conflictResolver(std::move(resolver)) {}

    void LinkAccount(IAuthProvider& provider, bool force, OnLinked onComplete);
    static void UnlinkAccount(IAuthProvider& provider, IAuthProvider::OnUnlinked onComplete);

private:
    void TryLink(IAuthProvider& provider, bool force, OnLinked finish);
    void SendLinkRequest(IAuthProvider& provider, bool force, OnLinked finish);
    static LinkStatus ProcessLinkResponse(std::string const& text, IAuthProvider& provider);
    void ResolveUserConflict(IAuthProvider& provider, std::string const& conflictingUserId, OnLinked finish);

    std::shared_ptr<ConflictResolver> conflictResolver;
};

}
