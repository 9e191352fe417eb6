#pragma once

// The device's own interface. Only for .cpp files and the private headers of this module.
#include <GLES3/gl3.h>
