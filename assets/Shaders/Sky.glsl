// What lies behind everything: sky and clouds, hills far off, and the sea below the horizon.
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
// Their colour; w: how high they are, 1 for as high as they are far.
uniform vec4 Hills;
// w: 1 when there are clouds.
uniform vec4 Sea;
// Waves move with them.
uniform float Seconds;
uniform sampler2D MainTexture;
in vec3 direction;
out vec4 result;

// Any number from 0 to 1 for each cell, the same on all devices: their sines of large numbers differ.
float Any(ivec2 cell) {
    uint mixed = uint(cell.x) * 0x9E3779B1u ^ uint(cell.y) * 0x85EBCA77u;
    mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
    return float((mixed ^ mixed >> 12) & 0xFFFFu) / 65535.0;
}

float Noise(vec2 at) {
    ivec2 cell = ivec2(floor(at));
    vec2 part = fract(at);
    part = part * part * (3.0 - 2.0 * part);
    vec4 corners = vec4(Any(cell), Any(cell + ivec2(1, 0)), Any(cell + ivec2(0, 1)), Any(cell + ivec2(1, 1)));
    return mix(mix(corners.x, corners.y, part.x), mix(corners.z, corners.w, part.x), part.y);
}

void main() {
    vec3 way = normalize(direction);
    float height = max(way.y, 0.0);
    vec3 high = SkyColour.rgb * vec3(0.42, 0.68, 1.08);
    vec3 colour = mix(FogColour.rgb * 1.08, high, 1.0 - exp(-height * 3.6));
    float toSun = max(dot(way, SunDirection.xyz), 0.0);
    vec3 glow = SunColour.rgb * (pow(toSun, 900.0) * 5.0 + pow(toSun, 40.0) * 0.16 + pow(toSun, 6.0) * 0.10);
    // Above the horizon it is warm on the sun's side.
    float side = 0.5 + 0.5 * dot(normalize(way.xz), normalize(SunDirection.xz));
    vec3 haze = FogColour.rgb * mix(vec3(0.80, 0.93, 1.14), vec3(1.25, 1.05, 0.84), side * side);
    colour = mix(colour, haze, 0.75 * exp(-height * 9.0));
    colour += glow;

    if (way.y > 0.0 && Sea.w > 0.0) {
        // The picture is coarse, so rims are drawn sharper than it is, and ragged.
        vec3 cloud = textureLod(MainTexture, vec2(atan(way.x, way.z) / 6.2831853, asin(way.y) / 1.5707963), 0.0).rgb;
        vec2 at = way.xz / (height + 0.30) * 16.0;
        float ragged = Noise(at) * 0.6 + Noise(at * 2.7) * 0.4 - 0.5;
        float thick = smoothstep(0.44, 0.62, cloud.g + ragged * 0.26);
        float lit = clamp(cloud.r + ragged * 0.22, 0.0, 1.0);
        vec3 shade = mix(SkyColour.rgb * 0.85 + 0.06, vec3(1.0, 0.97, 0.93) * (0.85 + SunColour.rgb * 0.22), lit * lit * (3.0 - 2.0 * lit));
        // The sun shines through what is thin.
        shade += SunColour.rgb * (pow(toSun, 8.0) * 0.55 * cloud.b);
        colour = mix(colour, mix(FogColour.rgb, shade, smoothstep(-0.05, 0.28, height)), thick * (0.95 - 0.35 * cloud.b));
    }

    vec2 around = normalize(way.xz);
    float rise = way.y / max(length(way.xz), 0.001);
    for (int i = 0; i < 2 && rise < Hills.w; ++i) {
        float near = float(i);
        vec2 at = around * (2.6 + near * 1.7) + near * 19.0;
        float ridge = Noise(at) * 0.55 + Noise(at * 2.7) * 0.28 + Noise(at * 7.1) * 0.12 + Noise(at * 19.0) * 0.05;
        float top = Hills.w * (ridge - 0.18 - near * 0.16);
        float covered = smoothstep(0.0, 0.003, top - rise);
        // Gullies run down the slopes; snow lies between them on high ones, and haze at their feet.
        float up = clamp(rise / max(top, 0.001), 0.0, 1.0), down = (1.0 - up) * 1.2;
        float gully = Noise(at * 11.0 + vec2(down, -down) * 1.6) * 0.6 + Noise(at * 27.0 + vec2(-down, down) * 2.2) * 0.4;
        float snow = smoothstep(0.3, 0.5, Hills.w) * smoothstep(-0.10, 0.16, up - 0.30 - 0.75 * gully);
        vec3 land = mix(Hills.rgb * (0.60 + 0.7 * gully), vec3(0.80, 0.87, 0.98) * (0.80 + 0.3 * gully), snow);
        land = mix(land, haze, 0.66 - near * 0.24 - 0.24 * up - 0.16 * smoothstep(0.3, 0.5, Hills.w));
        colour = mix(colour, land, covered);
    }

    if (way.y < 0.0) {
        float depth = -way.y;
        vec2 at = way.xz / (depth + 0.004);
        // Long waves and short ones come in from different sides. Where they would be finer than the picture, the sea is even.
        float wave = Noise(at * vec2(0.9, 2.6) + Seconds * vec2(0.10, 0.35)) * 0.6 + Noise(at * vec2(2.3, 6.1) - Seconds * vec2(0.50, -0.60)) * 0.4;
        float ripples = Noise(at * vec2(5.0, 13.0) + Seconds * vec2(0.9, 0.7)) - 0.5;
        wave += 0.8 * ripples * smoothstep(0.04, 0.16, depth);
        vec3 mirrored = normalize(vec3(way.x, depth + 0.04 + (wave - 0.5) * 0.10, way.z));
        float glint = pow(max(dot(mirrored, SunDirection.xyz), 0.0), 60.0);
        vec3 water = mix(Sea.rgb * (0.75 + 0.5 * wave), FogColour.rgb, exp(-depth * 9.0) * 0.75);
        colour = water + SunColour.rgb * glint * smoothstep(0.45, 0.8, wave) * 0.8;
    }
    result = vec4(Finish(colour), 1.0);
}
#endif
