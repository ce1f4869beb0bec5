// An address together with how it is asked.
#pragma once
#include <string>

namespace Tarv::Library::Web {

struct TarvURL {
    enum class Method { Get, Post };

    std::string m_URL;
    Method m_method = Method::Get;
};
}
