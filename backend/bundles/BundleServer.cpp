/*
 * Answers requests for asset bundles from the packaged files by the last name in the address, with
 * 404 for a name that isn't there.
 */
#include "backend/bundles/BundleServer.h"

#include "engine/assets/Packaged.h"

void BundleServer::Serve(httplib::Server& server) {
    server.Get(R"(/Android/([\w.]+)/v\d+/([\w.]+))", [](httplib::Request const& request, httplib::Response& response) {
        auto const bundle = Packaged::Read("AssetBundles/" + request.matches[2].str());
        response.status = bundle ? 200 : 404;
        if (bundle) response.set_content(*bundle, "application/octet-stream");
    });
}
