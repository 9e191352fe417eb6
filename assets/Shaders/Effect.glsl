// Particles, trails, flares and marks: flat pictures without light of their own direction.
//   GLOWING   adds to what is behind it
//   LIT       is as bright as its surroundings
//   STREAK    a mesh along z that is a thin line from near and from afar
//   FLAT      the vertices stand in the world, and each says how much it glows, and how far it is from what it
//             comes from, and from the wall beside it
#include "Common"

#ifdef VERTEX
uniform highp sampler3D LightProbes;
#ifdef FLAT
layout(location = 0) in vec3 Position;
layout(location = 2) in vec4 Colour;
layout(location = 3) in vec2 Coordinates;
layout(location = 4) in float Glow;
layout(location = 5) in vec2 Risen;
layout(location = 6) in vec4 Across;
#else
#include "Placement"
#endif

out vec3 place;
out vec4 colour;
out vec2 coordinates;
out float glow;
out vec2 risen;
// From -1 to 1 across the picture.
out vec2 corner;
// What reaches it of the sun, the sky and the lamps, for each of the texture's colours. A relief has the light from another side
// in each. It is looked up at the corners alone: clouds scatter light, so that a house's shadow has no border in them.
out mat3 light;

#ifdef LIT
// `open` says how much of the sun and of the sky is seen from there, `facing` how much it faces each.
vec3 LightAt(vec2 open, vec2 facing) {
    vec3 sky = mix(GroundColour.rgb, SkyColour.rgb, facing.y);
    // Clouds scatter what comes from all sides: they are never as blue as the sky.
    sky = mix(sky, vec3(dot(sky, vec3(0.30, 0.59, 0.11))), 0.5);
    return SunColour.rgb * ((open.r * 0.85 + 0.15 * open.g) * facing.x) + sky * (open.g * 0.95 + 0.25);
}

// How much of the sun and of the sky is seen from there.
vec2 OpenAt(vec3 place) {
    return textureLod(LightProbes, (place - ProbesCorner.xyz) * ProbesScale.xyz, 0.0).rg;
}

// What one side of a relief gets. Light passes through clouds, so that no side is dark; the sky makes the upper one the
// brightest.
vec3 LightFrom(vec3 side, vec2 open) {
    float lit = 0.5 + 0.5 * dot(side, normalize(SunDirection.xyz + vec3(0.0, 0.5, 0.0)));
    lit *= lit;
    return LightAt(open, vec2(0.5 + 1.5 * lit * lit, side.y * 0.5 + 0.5)) * (0.42 + 0.16 * side.y);
}
#endif

void main() {
    vec2 facing = vec2(0.6, 0.85);
#ifdef FLAT
    place = Position;
    glow = Glow;
    risen = Risen;
    corner = vec2(gl_VertexID & 2, (gl_VertexID + 1) & 2) - 1.0;
#else
    vec3 normal;
    Place(place, normal);
#ifdef STREAK
    // Thinner ones would break into dots, thicker ones be beams across the picture. A thousandth is about a pixel.
    vec3 middle = vec3(RowX.z, RowY.z, RowZ.z) * Position.z + vec3(RowX.w, RowY.w, RowZ.w);
    float thickness = length(vec3(RowX.x, RowY.x, RowZ.x)) / length(Eye.xyz - middle);
    place = middle + (place - middle) * (clamp(thickness, 0.0014, 0.003) / thickness);
#endif
    glow = 0.0;
    risen = vec2(1.0);
    corner = vec2(0.0);
    if (dot(normal, normal) > 0.25) {
        normal = normalize(normal);
        facing = vec2(max(dot(normal, SunDirection.xyz), 0.0), normal.y * 0.5 + 0.5);
    }
#endif
    light = mat3(1.0);
#ifdef LIT
    vec2 open = OpenAt(place);
    // Explosions light up the smoke around them.
    vec3 lamps = vec3(0.0);
    for (int i = 0; i < 8; i += 2) {
        if (Lamps[i].w <= 0.0) break;
        float share = clamp(1.0 - length(Lamps[i].xyz - place) / Lamps[i].w, 0.0, 1.0);
        lamps += Lamps[i + 1].rgb * (share * share * 0.5);
    }
    // What burns is as bright in the shade as in the sun.
    vec3 whole = mix(LightAt(open, facing) + lamps, vec3(1.9), clamp(glow * 3.0, 0.0, 1.0));
    light = mat3(whole.r, 0.0, 0.0, 0.0, whole.g, 0.0, 0.0, 0.0, whole.b);
#ifdef FLAT
    if (Across.w > 0.0) {
        // Clouds hand light on: half of one in the shade isn't another colour.
        const vec2 far = vec2(3.0, 0.0);
        open = 0.2 * (open + OpenAt(place + far.xyy) + OpenAt(place - far.xyy) + OpenAt(place + far.yyx) +
                      OpenAt(place - far.yyx));
        vec3 toEye = normalize(Eye.xyz - place) * 0.57, up = cross(Across.xyz, normalize(toEye));
        light = mat3(LightFrom(toEye + up * 0.82, open), LightFrom(toEye - up * 0.41 - Across.xyz * 0.71, open),
                     LightFrom(toEye - up * 0.41 + Across.xyz * 0.71, open));
        light += mat3(lamps, lamps, lamps) / 3.0;
    }
#endif
#endif
    colour = Colour;
    coordinates = Coordinates;
    gl_Position = ViewProjection * vec4(place, 1.0);
#if defined(LIT) && !defined(FLAT)
    // Holes in walls are also seen on carpets and signs that hang up to 4 cm before these: their depth is that of a
    // plane so far from the wall.
    vec3 way = normalize(Eye.xyz - place);
    vec4 before = ViewProjection * vec4(place + way * (0.04 / max(dot(normal, way), 0.2)), 1.0);
    gl_Position.z = before.z / before.w * gl_Position.w;
#endif
}
#else
uniform sampler2D MainTexture;
uniform vec4 Tint;
in vec3 place;
in vec4 colour;
in vec2 coordinates;
in float glow;
in vec2 risen;
in vec2 corner;
in mat3 light;
out vec4 result;

void main() {
    vec4 shown = texture(MainTexture, coordinates);
#ifdef FLAT
    // Clouds fray from their rims as they go, before their middle gets thin.
    float gone = (1.0 - colour.a) * 0.4;
    shown.a = clamp((shown.a - gone) / (1.0 - gone), 0.0, 1.0);
#endif
    vec3 lit = light * ToLinear(shown.rgb);
    shown *= colour * Tint;
    // Round where it touches: the lower sides of a cloud's parts would else form one straight line.
    shown.a *= smoothstep(0.0, 1.0, (min(risen.x, risen.y) - dot(corner, corner)) * 2.0);
#ifdef GLOWING
    result = vec4(shown.rgb * shown.a, 0.0);
#else
    vec4 covering = vec4(Finish(WithFog(lit * ToLinear(colour.rgb * Tint.rgb), place)), 1.0);
    result = mix(covering, vec4(shown.rgb, 0.0), glow) * shown.a;
#endif
}
#endif
