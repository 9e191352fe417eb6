// What lies behind everything.
#include "Common"

#ifdef VERTEX
uniform mat4 FromScreen;
out vec3 direction;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    gl_Position = vec4(corner, 1.0, 1.0);
    direction = (FromScreen * vec4(corner, 1.0, 1.0)).xyz;
}
#else
in vec3 direction;
out vec4 result;

float Noise(vec2 at) {
    vec2 cell = floor(at);
    vec2 part = fract(at);
    part = part * part * (3.0 - 2.0 * part);
    vec4 corners = fract(sin(vec4(0.0, 1.0, 57.0, 58.0) + dot(cell, vec2(1.0, 57.0))) * 43758.5453);
    return mix(mix(corners.x, corners.y, part.x), mix(corners.z, corners.w, part.x), part.y);
}

void main() {
    vec3 way = normalize(direction);
    float height = max(way.y, 0.0);
    vec3 colour = mix(FogColour.rgb, SkyColour.rgb * vec3(0.55, 0.8, 1.15), 1.0 - exp(-height * 4.0));
    float toSun = max(dot(way, SunDirection.xyz), 0.0);
    colour += SunColour.rgb * (pow(toSun, 900.0) * 4.0 + pow(toSun, 12.0) * 0.12);
    // Thin clouds that run together towards the horizon.
    vec2 at = way.xz / (height + 0.12) * 1.6;
    float cloud = Noise(at) * 0.55 + Noise(at * 2.3) * 0.3 + Noise(at * 5.1) * 0.15;
    colour = mix(colour, vec3(1.0, 0.97, 0.93), smoothstep(0.52, 0.85, cloud) * 0.55 * smoothstep(0.02, 0.3, height));
    result = vec4(Finish(colour), 1.0);
}
#endif
