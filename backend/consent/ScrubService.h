// Forgets a person: his name and picture, what his profile tells, and his letters to the support. What he has won
// stays.
#pragma once

class LoginService;
class ProfileService;
class SupportService;
namespace httplib {
class Server;
}

class ScrubService {
public:
    ScrubService(LoginService& login, ProfileService& profiles, SupportService& support)
        : accounts(login)
        , profiles(profiles)
        , support(support) {}
    void Serve(httplib::Server& server);

private:
    LoginService& accounts;
    ProfileService& profiles;
    SupportService& support;
};
