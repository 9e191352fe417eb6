// How far the sun's light comes.
#include "Common"

#ifdef VERTEX
#include "Placement"

void main() {
    vec3 place, normal;
    Place(place, normal);
    gl_Position = SunMatrix * vec4(place, 1.0);
}
#else
void main() {}
#endif
