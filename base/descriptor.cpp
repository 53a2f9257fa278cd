/*
 * Gives up the number before calling ::close, so even a failed close isn't repeated.
 */
#include "base/descriptor.h"
#include <cerrno>
#include <unistd.h>

Descriptor::~Descriptor() {
    const int errorCode = errno;
    Close();
    errno = errorCode;
}

bool Descriptor::Close() { return !*this || ::close(Release()) == 0; }
