// Everything solid: levels, weapons, bodies.
//   SKINNED   bends with bones
//   BAKED     has light that was worked out beforehand in a texture of its own
//   PAINTED   the texture covers what may be painted, in place of shading it
//   CUT       where the texture is clear there is nothing
//   SHINY     metal and glass reflect sun and sky
#include "Common"

#ifdef VERTEX
#include "Placement"

out vec3 place;
out vec3 normal;
out vec4 colour;
out vec2 coordinates;
out vec2 lightCoordinates;

void main() {
    Place(place, normal);
    colour = Colour;
    coordinates = Coordinates;
    lightCoordinates = LightCoordinates;
    gl_Position = ViewProjection * vec4(place, 1.0);
}
#else
uniform sampler2D MainTexture;
uniform sampler2D BakedLight;
uniform highp sampler3D LightField;
uniform highp sampler2DShadow SunMap;
uniform vec4 Tint;

in vec3 place;
in vec3 normal;
in vec4 colour;
in vec2 coordinates;
in vec2 lightCoordinates;
out vec4 result;

float SunReaches(vec3 facing) {
    if (SunDirection.w == 0.0) return 1.0;
    // A little off the surface, so that it doesn't shade itself.
    vec3 at = (SunMatrix * vec4(place + facing * 0.03, 1.0)).xyz * 0.5 + 0.5;
    if (any(greaterThan(abs(at - 0.5), vec3(0.5)))) return 1.0;
    vec2 texel = 0.7 / vec2(textureSize(SunMap, 0));
    return 0.25 * (texture(SunMap, vec3(at.xy + vec2(texel.x, texel.y), at.z)) +
                   texture(SunMap, vec3(at.xy + vec2(-texel.x, texel.y), at.z)) +
                   texture(SunMap, vec3(at.xy + vec2(texel.x, -texel.y), at.z)) +
                   texture(SunMap, vec3(at.xy + vec2(-texel.x, -texel.y), at.z)));
}

void main() {
    vec3 facing = normalize(normal);
    vec3 toEye = normalize(Eye.xyz - place);
    vec4 painted = texture(MainTexture, coordinates);
#ifdef CUT
    if (painted.a < 0.5) discard;
#endif
    vec3 pattern = painted.rgb;
#ifdef PAINTED
    vec3 surface = ToLinear(mix(colour.rgb, pattern, colour.a) * Tint.rgb);
#else
    vec3 surface = ToLinear(colour.rgb * mix(vec3(1.0), pattern, colour.a) * Tint.rgb);
#endif

#ifdef BAKED
    // r: how much of the sun arrives, g: how much of the sky.
    vec2 open = texture(BakedLight, lightCoordinates).rg;
#else
    vec2 open = texture(LightField, (place + facing * 0.2 - FieldCorner.xyz) * FieldScale.xyz).rg;
#endif
    float sun = open.r * SunReaches(facing);
    float falling = max(dot(facing, SunDirection.xyz), 0.0);
    vec3 sky = mix(GroundColour.rgb, SkyColour.rgb, facing.y * 0.5 + 0.5);
    vec3 light = SunColour.rgb * (sun * falling) + sky * (open.g * 0.85 + 0.15);

    for (int i = 0; i < 8; i += 2) {
        if (Lamps[i].w <= 0.0) break;
        vec3 way = Lamps[i].xyz - place;
        float share = clamp(1.0 - length(way) / Lamps[i].w, 0.0, 1.0);
        light += Lamps[i + 1].rgb * (share * share * (0.3 + 0.7 * max(dot(facing, normalize(way)), 0.0)));
    }
    vec3 shown = surface * light;

#ifdef SHINY
    vec3 mirrored = reflect(-toEye, facing);
    float edge = pow(1.0 - max(dot(facing, toEye), 0.0), 4.0);
    float glint = pow(max(dot(mirrored, SunDirection.xyz), 0.0), 22.0);
    vec3 reflected = mix(GroundColour.rgb, SkyColour.rgb, clamp(mirrored.y * 1.5 + 0.5, 0.0, 1.0)) * open.g;
    shown += reflected * (0.07 + 0.45 * edge) + SunColour.rgb * (glint * sun * 0.30);
#else
    // A soft rim sets figures off from what is behind them.
    float edge = pow(1.0 - max(dot(facing, toEye), 0.0), 3.0);
    shown += SkyColour.rgb * surface * (edge * open.g * 0.5);
#endif
    result = vec4(Finish(WithFog(shown, place)), Tint.a);
}
#endif
