#pragma once

#include <type_traits>

namespace outside {

// A library that isn't part of the program, found when it is first needed: the file that the key of its name in
// section "device" of ini/mosk.ini gives, else lib<name>.so in the folder $MOSK_LIBRARIES, else beside this library.
class Library {
public:
    constexpr explicit Library(const char *name) : m_name(name) {}

    // Null if the library or the function is missing.
    void *find(const char *function);

private:
    void *load() const;

    const char *m_name;
    void *m_handle = nullptr;
    bool m_tried = false;
};

template <typename Signature>
class Function;

// A function of such a library, called like any other. A missing one answers as a disk that can't be reached.
template <typename Result, typename... Parameters>
class Function<Result(Parameters...)> {
public:
    constexpr Function(Library &library, const char *name) : m_library(library), m_name(name) {}

    bool exists()
    {
        if (!m_function)
            m_function = reinterpret_cast<Result (*)(Parameters...)>(m_library.find(m_name));
        return m_function;
    }

    Result operator()(Parameters... parameters)
    {
        if (exists())
            return m_function(parameters...);
        if constexpr (!std::is_void_v<Result>)
            return Result(-2);
    }

private:
    Library &m_library;
    const char *m_name;
    Result (*m_function)(Parameters...) = nullptr;
};

}
