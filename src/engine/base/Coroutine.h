// <coroutine> for both compilers: clang before 15 looks for its names in an older place.
#pragma once

#if defined(__clang__) && __clang_major__ < 15
#pragma clang diagnostic ignored "-Wdeprecated-experimental-coroutine"
#ifndef __cpp_impl_coroutine
#define __cpp_impl_coroutine 201902L
#endif
#include <coroutine>
namespace std::experimental {
using std::coroutine_handle;
using std::coroutine_traits;
}  // namespace std::experimental
#else
#include <coroutine>
#endif
