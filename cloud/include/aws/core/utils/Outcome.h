#pragma once

#include <utility>

namespace Aws::Utils {
template <class Result, class Error> class Outcome {
public:
    Outcome() = default;
    Outcome(Result result)
        : m_result(std::move(result))
        , m_isSuccess(true)
    {
    }
    Outcome(Error error)
        : m_error(std::move(error))
    {
    }

    bool IsSuccess() const { return m_isSuccess; }
    const Result& GetResult() const { return m_result; }
    Result& GetResult() { return m_result; }
    const Error& GetError() const { return m_error; }

private:
    Result m_result {};
    Error m_error {};
    bool m_isSuccess = false;
};
}
