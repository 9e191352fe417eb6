// Everything solid: levels, weapons, bodies.
//   SKINNED   bends with bones
//   BAKED     has light that was worked out beforehand in a texture of its own
//   PAINTED   the texture covers what may be painted, in place of shading it
//   SKIN      with PAINTED: the paint has a finish of its own, runs into another colour towards the muzzle, and carries a crest;
//             grips and metal parts take colours that go with it
//   RELIEF    the texture says how bright the surface is (red) and how it slopes (green, blue)
//   FINE      with RELIEF: whoever stands before it sees the texture once more, much smaller, so that it isn't blurred
//   WIDE      with FINE: from further off it is seen once more, much larger, so that nobody sees it repeat
//   SEWN      with RELIEF: the upper half of the texture repeats, and parts of the lower one are shown once
//   CUT       where the texture is clear there is nothing
//   FRAYED    thin snow: the lower the alpha of its colour, the less of it the wind has left
//   FOLDED    with CUT: paint on steel in folds; alpha says where these are, and is 1 on what is flat
//   LEAVES    light comes through, from between and behind them
//   SNOWED    with BAKED and RELIEF: snow lies on what isn't steep; the lower the alpha of its colour, the more clings to what is
//   SNOW      nothing stains it, and its crystals flash in the sun; without RELIEF it is a picture that has light of its own
//   GLEAM     with BAKED: smooth, but no mirror
//   SHINY     metal and glass reflect sun and sky
//   SIMPLE    for slow devices
#include "Common"

#ifdef VERTEX
#include "Placement"

out vec3 place;
// w: how open the place is to the light around it.
out vec4 normal;
out vec4 colour;
out vec2 coordinates;
// Of the baked light; without it how metallic and how polished the surface is.
out vec2 lightCoordinates;
#ifdef BAKED
layout(location = 10) in vec4 EdgeDistances;
// Metres to the left, right, lower and upper edge of a block's side; from 75 on, to a crease in place of an edge.
out vec4 edges;
#endif
#ifdef SKIN
// Place in the model, in metres however large the model is shown.
out vec3 spot;
#endif

void main() {
#ifdef SKIN
    spot = Position;
#endif
#ifdef BAKED
    edges = EdgeDistances / 400.0;
#endif
    Place(place, normal.xyz);
    normal.w = Normal.w;
    colour = Colour;
    coordinates = Coordinates;
    lightCoordinates = LightCoordinates;
    gl_Position = ViewProjection * vec4(place, 1.0);
}
#else
uniform sampler2D MainTexture;
uniform sampler2D BakedLight;
uniform highp sampler3D LightProbes;
uniform highp sampler2DShadow SunMap;
uniform vec4 Tint;
#ifdef SKIN
// How often the pattern repeats on half a metre; how metallic and how polished it is; how soon it has run over.
uniform vec4 Paint;
// The colour that it runs into, which is also seen where one looks along the surface, and how much of it.
uniform vec4 Sheen;
// The crest, whose edges are in the texture's alpha: its middle, and one over half its size.
uniform vec4 Crest;
// Its colour, and how much it is metal.
uniform vec4 Ink;
// The calm colour around it, and how much it calms the rest of the pattern.
uniform vec4 Ground;
// The colour of grips, and how much the edges of the paint are of the crest's colour.
uniform vec4 Grip;
// The colour of metal parts, and how metallic these have to be for it.
uniform vec4 Trim;
#endif

in vec3 place;
in vec4 normal;
in vec4 colour;
in vec2 coordinates;
in vec2 lightCoordinates;
#ifdef BAKED
in vec4 edges;
#endif
#ifdef SKIN
in vec3 spot;
#endif
out vec4 result;

float SunReaches(vec3 facing) {
    if (SunDirection.w == 0.0) return 1.0;
    // A little off the surface, so that it doesn't shade itself.
    vec3 at = (SunMatrix * vec4(place + facing * 0.03, 1.0)).xyz * 0.5 + 0.5;
    if (any(greaterThan(abs(at - 0.5), vec3(0.5)))) return 1.0;
#ifdef SIMPLE
    return texture(SunMap, at);
#endif
    vec2 texel = 0.7 / vec2(textureSize(SunMap, 0));
    return 0.25 * (texture(SunMap, vec3(at.xy + vec2(texel.x, texel.y), at.z)) +
                   texture(SunMap, vec3(at.xy + vec2(-texel.x, texel.y), at.z)) +
                   texture(SunMap, vec3(at.xy + vec2(texel.x, -texel.y), at.z)) +
                   texture(SunMap, vec3(at.xy + vec2(-texel.x, -texel.y), at.z)));
}

#if defined(RELIEF) && !defined(SIMPLE)
// Leans the surface as the texture says; which way that is follows from how the texture lies on it.
vec3 Lean(vec3 facing, vec2 slope) {
    vec3 right = dFdx(place), up = dFdy(place);
    vec2 alongRight = dFdx(coordinates), alongUp = dFdy(coordinates);
    vec3 first = cross(up, facing), second = cross(facing, right);
    vec3 u = first * alongRight.x + second * alongUp.x;
    vec3 v = first * alongRight.y + second * alongUp.y;
    float size = inversesqrt(max(max(dot(u, u), dot(v, v)), 1e-20));
    return normalize(facing + (u * slope.x + v * slope.y) * size * sign(dot(cross(right, up), facing)));
}
#endif

#if defined(BAKED) && defined(RELIEF) && !defined(SNOW)
// Three waves of straight lines through the whole level, 0 to 0.5: what is told by them goes on around corners.
vec3 Zigzag(vec3 first, vec3 second, vec3 third) {
    return abs(fract(vec3(dot(place, first), dot(place, second), dot(place, third))) - 0.5);
}
#endif

void main() {
    vec3 facing = normalize(normal.xyz);
#ifdef LEAVES
    if (!gl_FrontFacing) facing = -facing;
#endif
    vec3 toEye = normalize(Eye.xyz - place);
#ifdef SKIN
    vec4 painted = texture(MainTexture, coordinates * Paint.x);
#elif defined(SHINY) && defined(RELIEF) && !defined(BAKED)
    // Steel, plastic and wood each have a strip of the texture: where it begins, and how high it is.
    bool wooden = lightCoordinates.x < 0.1 && abs(lightCoordinates.y - 0.5) < 0.06;
    vec2 strip = wooden ? vec2(0.0, 0.5) : lightCoordinates.x < 0.1 ? vec2(0.5, 0.25) : vec2(0.75, 0.25);
    vec2 fine = coordinates * (wooden ? 2.0 : 4.0);
    vec4 painted = textureGrad(MainTexture, vec2(fine.x, strip.x + strip.y * fract(fine.y / strip.y)), dFdx(fine), dFdy(fine));
    // Parts that no skin covers have a trace of alpha, and show their finish as well.
    float grained = colour.a + step(0.01, colour.a) * step(colour.a, 0.03);
#elif defined(SEWN)
    // What is shown once stands further aside than any cloth goes.
    bool once = coordinates.x > 32.0;
    vec2 repeated = vec2(coordinates.x, 0.5 + 0.5 * fract(coordinates.y)), scale = vec2(1.0, once ? 1.0 : 0.5);
    vec4 painted = textureGrad(MainTexture, once ? coordinates : repeated, dFdx(coordinates) * scale, dFdy(coordinates) * scale);
#else
    vec4 painted = texture(MainTexture, coordinates);
#endif
#ifdef CUT
    if (painted.a < 0.5) discard;
#endif
#ifdef FRAYED
    // In streaks as long as a person, with flakes at their rims.
    float streaks = 0.5 + 0.3 * sin(place.x * 2.3 + 1.3 * sin(place.z * 0.9)) * sin(place.z * 0.55 + 2.0 * sin(place.x * 0.8));
    float left = colour.a - streaks - 2.5 * (painted.r - 0.63);
    if (left < 0.0) discard;
#endif
    vec3 flat_ = facing;
#ifdef SKINNED
    float away = smoothstep(4.0, 24.0, length(place - Eye.xyz));
#endif
#if defined(FINE) && !defined(SIMPLE)
    float fromHere = length(place - Eye.xyz), close = 1.0 - smoothstep(0.5, 2.5, fromHere);
#ifdef WIDE
    vec3 large = texture(MainTexture, coordinates * 0.29).rgb;
    float far = smoothstep(2.5, 7.0, fromHere);
    painted.r *= mix(1.0, clamp(0.06 + large.r * 1.4, 0.70, 1.25), far);
    painted.gb += (large.gb - 0.5) * (far * 0.56);
#endif
    vec2 alongRight = dFdx(coordinates) * 5.7, alongUp = dFdy(coordinates) * 5.7;
    if (close > 0.0) {
        vec3 fine = textureGrad(MainTexture, coordinates * 5.7, alongRight, alongUp).rgb;
        painted.r *= mix(1.0, clamp(fine.r * 2.2 - 0.47, 0.70, 1.25), close);
        painted.gb += (fine.gb - 0.5) * (close * 0.88);
    }
#endif
#if defined(FOLDED) && !defined(SIMPLE)
    // Four folds in a metre, along the wall.
    float folded = step(colour.a, 0.99);
    vec3 alongWall = abs(facing.x) > 0.5 ? vec3(0.0, 0.0, 1.0) : vec3(1.0, 0.0, 0.0);
    float fold = fract(dot(place, alongWall) * 4.0 - colour.a / 0.98 + 0.5) * 2.0 - 1.0, bend = (abs(fold) - 0.32) / 0.19;
    facing = normalize(facing + alongWall * (folded * sign(fold) * 1.5 * max(1.0 - abs(bend - 1.0), 0.0)));
#endif
#ifdef RELIEF
    vec3 pattern = painted.rrr * 1.25;
#ifdef SNOWED
    float grained = 1.0;
#elif !defined(SHINY) || defined(BAKED)
    float grained = colour.a;
#endif
#ifndef SIMPLE
    vec2 slope = (painted.gb * 2.0 - 1.0) * min(grained * 2.5, 1.0);
#ifdef BAKED
    // Edges are round, at least as wide as a pixel.
    float pixel = length(fwidth(place));
#ifdef SNOW
    float wide = max(0.028, pixel);
    vec4 near = clamp(1.0 - edges / wide, 0.0, 1.0) * (0.028 / wide);
    pattern *= 1.0 + 0.35 * max(max(near.x, near.y), max(near.z, near.w));
#else
    // Here and there a piece has broken off: not much of what is narrow.
    vec2 across = edges.xz + edges.yw;
    float broken = dot(Zigzag(vec3(1.3, 1.7, 1.1), vec3(3.1, -2.9, 3.7), vec3(-8.3, 9.1, 10.3)), vec3(0.24, 0.16, 0.08));
    float deep = min(max(broken + 0.07 * painted.r - 0.165, 0.018), min(0.08, 0.15 * min(across.x, across.y)));
    float wide = max(deep, pixel);
    vec4 near = clamp(3.0 - 3.0 * edges / wide, 0.0, 1.0) * (deep / wide);
    float off = max(max(near.x, near.y), max(near.z, near.w));
    pattern *= 1.0 + 0.20 * off - 0.9 * off * (1.0 - off);
#endif
    slope += vec2(near.y - near.x, near.w - near.z) * 0.9;
#endif
#ifdef SKINNED
    // From afar cloth is calm.
    pattern = mix(pattern, vec3(1.0), 0.55 * away);
    // Cloth gathers at elbows, knees and belts, in folds that run into each other around the limb.
    vec2 cloth = coordinates * 0.5;
    float gather = lightCoordinates.x * step(lightCoordinates.x, 0.98), aside = cloth.x * 25.0 + cloth.y * 9.0;
    float wave = cloth.y * 118.0 + 1.9 * sin(aside) + 0.8 * sin(aside * 2.3 + 1.0);
    wave += 0.55 * sin(wave);
    slope = slope * 0.6 - vec2(0.42 * cos(aside), 1.0) * (cos(wave) * gather * 0.62);
    pattern *= 1.0 - gather * (0.08 - 0.16 * sin(wave));
#endif
#if defined(SNOW) && defined(FINE)
    // Where it stands steeply, the wind has laid bare the layers in which it fell. From near they would look smeared.
    float steep = smoothstep(0.06, 0.40, 1.0 - flat_.y) * mix(0.25, 1.0, smoothstep(2.0, 9.0, fromHere));
    vec2 drawnOut = vec2((place.x + place.z) * 0.09, place.y * 0.45), drawnRight = dFdx(drawnOut) * 6.0, drawnUp = dFdy(drawnOut) * 6.0;
    if (steep > 0.0) {
        vec3 layers = textureGrad(MainTexture, drawnOut, drawnRight, drawnUp).rgb;
        pattern *= 1.0 + steep * 3.0 * (layers.r * 1.25 - 0.80);
        facing = normalize(facing + vec3(0.0, steep * (layers.b - 0.5) * 4.0, 0.0));
    }
#endif
    facing = Lean(facing, slope);
#endif
#else
    vec3 pattern = painted.rgb;
#endif
#ifdef SKIN
    float along = smoothstep(0.0, 1.0, coordinates.x * Paint.w + 0.3);
    float bright = dot(pattern, vec3(0.30, 0.59, 0.11));
    pattern = mix(pattern * (1.0 - 0.5 * Sheen.a), Sheen.rgb * (0.06 + 1.1 * bright), Sheen.a * along);
    // The pattern is cut to some parts; others are of one calm colour, or bright lines between them.
    float calmPart = step(0.7, colour.a) * step(colour.a, 0.9), line = step(0.5, colour.a) * step(colour.a, 0.7);
    float covered = step(0.5, colour.a);
    // Where one side turns into another, the picture would be drawn out or pressed together to thin lines.
    vec2 overRight = dFdx(coordinates), overUp = dFdy(coordinates);
    float laid = abs(overRight.x * overUp.y - overRight.y * overUp.x) / max(length(cross(dFdx(spot), dFdy(spot))), 1e-12);
    calmPart = max(calmPart, step(0.9, colour.a) * (1.0 - smoothstep(1.2, 2.0, laid) * (1.0 - smoothstep(6.0, 8.0, laid))));
    pattern = mix(mix(pattern, Ground.rgb * 0.85, calmPart), Ink.rgb, line);
    bright *= 1.0 - calmPart - line;
    // The crest has sharp edges and a dark rim, and lies on calm paint.
    vec2 within = (coordinates - Crest.xy) * Crest.zw;
    float inside = texture(MainTexture, within * 0.5 + 0.5).a, soft = clamp(fwidth(inside), 0.01, 0.2);
    float crested = step(0.001, Crest.z), shownThere = crested * step(max(abs(within.x), abs(within.y)), 1.0);
    // Not where the side turns into the top, and the texture is drawn out.
    shownThere *= step(length(dFdx(coordinates)), 2.4 * length(dFdx(spot))) * step(length(dFdy(coordinates)), 2.4 * length(dFdy(spot)));
    float crest = smoothstep(0.5 - soft, 0.5 + soft, inside) * shownThere;
    float border = smoothstep(0.32 - soft, 0.32 + soft, inside) * shownThere;
    float calm = max(Ground.a, 1.0 - smoothstep(0.8, 1.5, length(within * vec2(1.0, 0.8)))) * crested;
    pattern = mix(pattern, Ground.rgb, calm) * (1.0 - 0.7 * border);
    pattern = mix(pattern, Ink.rgb * (0.9 + 0.2 * within.y), crest);
    bright += 2.0 * crest;
    // What isn't painted goes with the paint: metal takes a colour of its own, and grips a darker one. Not so glass, which is
    // blue, and signs, which are bright.
    float own = dot(colour.rgb, vec3(0.30, 0.59, 0.11)), metallic = step(Trim.a, lightCoordinates.x);
    float dull = step(lightCoordinates.x, 0.1) * step(colour.b, 1.35 * colour.r) * (1.0 - smoothstep(0.64, 0.74, own));
    vec3 matching = mix(Grip.rgb * (0.55 + 0.9 * own), Trim.rgb * (0.35 + 0.9 * own), metallic);
    vec3 plain = mix(colour.rgb, matching, max(metallic, dull));
#if defined(SHINY) && !defined(SIMPLE)
    // Where its colours meet, the pattern is cut into the metal.
    vec3 right = dFdx(place), up = dFdy(place), first = cross(up, facing), second = cross(facing, right);
    float area = dot(right, first), depth = 0.0012 * Paint.y * covered;
    facing = normalize(abs(area) * facing - sign(area) * depth * (dFdx(bright) * first + dFdy(bright) * second));
#endif
#else
    vec3 plain = colour.rgb;
#endif
#ifdef SKIN
    vec3 surface = ToLinear(mix(plain, pattern, covered) * Tint.rgb);
#elif defined(PAINTED)
    vec3 surface = ToLinear(mix(plain, pattern, colour.a) * Tint.rgb);
#else
#ifdef RELIEF
    vec3 surface = ToLinear(colour.rgb * mix(vec3(1.0), pattern, grained) * Tint.rgb);
#else
    vec3 surface = ToLinear(colour.rgb * mix(vec3(1.0), pattern, colour.a) * Tint.rgb);
#endif
#endif
#ifdef FRAYED
    // What lies below shines through where it is thinnest.
    surface = mix(vec3(0.27, 0.45, 0.53), surface, smoothstep(0.0, 0.32, left));
#endif
#if defined(FOLDED) && !defined(SIMPLE)
    surface *= 1.0 - folded * 0.22 * smoothstep(0.30, 0.70, abs(fold));
#endif

#ifdef BAKED
    // r: how much of the sun arrives, g: how much of the sky, b and a: the red and the blue light from the surfaces around.
    vec4 open = texture(BakedLight, lightCoordinates);
    // Texels are 20 cm wide and tell how far away the border of a shadow is.
    open.r = smoothstep(0.45, 0.55, open.r);
    // Where two surfaces meet hardly any light arrives.
    vec4 apart = mix(vec4(9.0), edges - 75.0, step(75.0, edges)), met = clamp(1.0 - apart / 0.25, 0.0, 1.0);
    float contact = 1.0 - 0.5 * min(dot(met * met, vec4(1.0)), 1.0);
#if defined(RELIEF) && !defined(SNOW)
    // Nothing is the same all over: some of it has faded, some is stained. Rain splashes against the foot of walls, and dirt
    // gathers on the ground beside them.
    vec3 areas = Zigzag(vec3(0.23, 0.31, 0.19), vec3(0.43, -0.37, 0.47), vec3(-0.91, 0.83, 0.97));
    float faded = dot(areas * areas * (3.0 - 4.0 * areas), vec3(4.0, 2.8, 1.2)) - 1.0;
    float corner = max(exp(-apart.z * 1.8), 1.6 * flat_.y * (0.55 - open.g));
    float stained = smoothstep(0.25, 1.0, corner + (0.8 - painted.r) * 1.6 + 0.18 * faded) * 0.45;
    surface *= (1.0 + vec3(0.10, 0.08, 0.06) * faded) * mix(vec3(1.0), vec3(0.50, 0.42, 0.34), stained);
#ifdef WIDE
    // Holes have been filled, in a tone that doesn't quite match.
    float filled = dot(areas, vec3(1.0, 0.7, 0.1)) + 0.2 * painted.r - 0.71;
    surface *= 1.0 - 0.18 * smoothstep(0.0, 0.02, filled);
#endif
#ifdef SNOWED
    // Also on what stands out of the relief.
    float lying = smoothstep(0.42, 0.50, flat_.y + 0.5 * (facing.y - flat_.y) + 0.5 * (painted.r - 0.6) + (1.0 - colour.a) * (1.0 - colour.a));
    surface = mix(surface, vec3(0.72, 0.77, 0.86) * (0.82 + 0.18 * open.r), lying);
    facing = normalize(mix(facing, flat_, 0.6 * lying));
#endif
#endif
#else
    vec4 open = texture(LightProbes, (place + flat_ * 0.2 - ProbesCorner.xyz) * ProbesScale.xyz);
    float contact = 1.0;
    open.g *= normal.w;
    // What is mirrored lies in the same light, more or less.
    float nearby = 0.55 + 0.45 * open.g, below = (0.6 + 0.9 * open.r) * min(1.0, 0.40 / dot(GroundColour.rgb, vec3(0.30, 0.59, 0.11)));
#endif
    open.ba *= open.ba;
#ifndef BAKED
    // What the player holds is lit as in a studio, so that it is never a black shape.
    float held = Eye.w;
    open.g = max(open.g, 0.8 * held);
#endif
#if !defined(BAKED) && !defined(SKINNED) && !defined(LEAVES) && !defined(CUT) && (defined(SHINY) || !defined(RELIEF))
    // Nor is what others carry through shade: only weapons have a trace of alpha everywhere.
    float carried = step(0.01, colour.a) * (1.0 - held) * (1.0 - smoothstep(0.5, 0.95, open.g));
    open.g = max(open.g, 0.85 * carried);
    surface += carried * (0.6 * surface + 0.045);
    float neutral = max(held, carried);
#else
    float neutral = Eye.w;
#endif
#ifdef SKINNED
    // Figures stay readable in shade and far off.
    float shut = normal.w;
    open.g = max(open.g, (0.50 + 0.40 * away) * (0.35 + 0.65 * shut));
    surface = max(mix(vec3(dot(surface, vec3(0.30, 0.59, 0.11))), surface, 0.84 + 0.76 * away), 0.0);
    // Light goes some way through skin, and comes out red.
    float flesh = step(0.98, lightCoordinates.x);
#endif
#if defined(LEAVES) && defined(BAKED)
    open.rg = max(open.rg, vec2(0.35, 0.55));
    surface = mix(vec3(dot(surface, vec3(0.30, 0.59, 0.11))), surface, 0.82);
#endif
    float sun = open.r * SunReaches(flat_);
    float falling = max(dot(facing, SunDirection.xyz), 0.0);
#ifdef SNOW
    // Light goes some way through snow, so that flat ground is nearly as bright as what faces the sun.
    falling = smoothstep(0.0, 0.3, falling) * (0.40 + 0.50 * falling);
#endif
#if defined(LEAVES) && defined(BAKED)
    falling = 0.25 + 0.6 * abs(dot(facing, SunDirection.xyz));
#endif
#ifdef SKINNED
    vec3 through = flesh * vec3(0.30, 0.10, 0.06) * (smoothstep(-0.45, 0.25, dot(facing, SunDirection.xyz)) - 0.7 * falling);
#endif
    vec3 sky = mix(GroundColour.rgb * 0.5, SkyColour.rgb, facing.y * 0.4 + 0.6);
    // What the sky lights has been lit by other things as well, below roofs above all: shade is cool, but no blue dye. People and
    // weapons keep their own colours.
    float grey = max(0.65 * neutral, 0.75 - 0.33 * smoothstep(0.1, 0.6, open.g));
#ifdef SKINNED
    grey = 0.65;
#endif
#ifdef SNOW
    grey *= 0.7;
#elif defined(SNOWED) && defined(BAKED)
    grey *= 1.0 - 0.3 * lying;
#endif
    sky = mix(sky, vec3(dot(sky, vec3(0.30, 0.59, 0.11))), grey);
    vec3 above = mix(SkyColour.rgb, vec3(dot(SkyColour.rgb, vec3(0.30, 0.59, 0.11))), 0.75 * neutral);
    vec3 light = SunColour.rgb * (sun * falling) + sky * ((open.g * sqrt(open.g) * 0.98 + 0.23) * contact);
    // What lies in the sun lights what is around it, in its own colour.
    vec3 around_ = max(vec3(open.b, mix(open.a, open.b, 0.33), open.a - 0.33 * (open.b - open.a)), 0.0);
    light += SunColour.rgb * around_ * (0.6 * contact);
#if defined(BAKED) && (defined(RELIEF) || defined(FOLDED)) && !defined(SIMPLE)
    // In the shade most light comes from above and from the side that faces the sun, so that relief is seen there as well.
    vec3 from = vec3(-SunDirection.x, 1.0, -SunDirection.z) * (0.9 - 0.9 * sun);
#ifdef SNOW
    // Snow is so bright that its form is drawn stronger than it is.
    from += vec3(SunDirection.x, 1.0, SunDirection.z) * (1.4 * sun);
#endif
    light *= max(1.0 + dot(facing - flat_, from), 0.4);
#endif

    for (int i = 0; i < 8; i += 2) {
        if (Lamps[i].w <= 0.0) break;
        vec3 way = Lamps[i].xyz - place;
        float share = clamp(1.0 - length(way) / Lamps[i].w, 0.0, 1.0);
        light += Lamps[i + 1].rgb * (share * share * (0.3 + 0.7 * max(dot(facing, normalize(way)), 0.0)));
    }

#ifndef BAKED
    // From above and a little from the left, so that sides and edges are told apart.
    vec3 lamp = normalize(toEye * 0.5 + vec3(0.0, 0.9, 0.0) - normalize(cross(toEye, vec3(0.0, 1.0, 0.0))) * 0.5);
#ifdef SKINNED
    light += SunColour.rgb * through * sun;
    // Cloth is brighter than steel.
    held *= 0.7;
#endif
    light += held * (1.0 - 0.7 * sun) * (0.5 * SkyColour.rgb + 0.7) * max(dot(facing, lamp), 0.0);
#endif
#ifdef SHINY
#ifdef BAKED
    // Panes in a level, and ice, which is smooth but not even.
#ifdef RELIEF
    float metal = 0.0, polish = 0.5;
#else
    float metal = 0.0, polish = 1.0;
#endif
#else
    float metal = lightCoordinates.x, polish = lightCoordinates.y;
#endif
#ifdef SKIN
    metal = mix(metal, mix(Paint.y, Ink.a, max(crest, line)), covered);
    polish = mix(mix(polish, 0.9, metallic), Paint.z, covered);
    // Coloured metal: hardly any light of its own, and what it mirrors is bright or dark.
    float lustre = mix(metallic, metal * metal, covered);
#endif
    // Edges are where the surface turns within little way: there the finish has gone.
    float bend = length(fwidth(flat_)) / max(length(fwidth(place)), 1e-5);
    float worn = smoothstep(40.0, 200.0, bend) * 0.85;
#if defined(RELIEF) && !defined(SIMPLE)
    // Not everywhere alike: more where hands and holsters have touched it.
    worn *= smoothstep(0.62, 0.88, painted.r) * 0.7 + 0.3;
#endif
#ifdef SKIN
    // Rare ones have edges of bright metal.
    float gilded = smoothstep(50.0, 130.0, bend) * covered * Grip.a;
    surface = mix(surface, ToLinear(Ink.rgb), gilded);
    metal = max(metal, gilded);
    worn *= 1.0 - gilded;
#endif
    surface = mix(surface, surface * 1.6 + mix(0.05, 0.17, metal), worn);
    vec3 mirrored = reflect(-toEye, facing);
    float edge = pow(1.0 - max(dot(facing, toEye), 0.0), 4.0);
#ifndef BAKED
    // Polished by hand: even flat sides bend what they mirror a little. What is round has been turned, and is straight.
    vec2 bent = sin(coordinates.xy * vec2(38.0, 27.0) + coordinates.yx * vec2(17.0, -21.0) + vec2(0.0, 2.0));
    float chrome = metal * smoothstep(0.6, 0.85, polish), wavy = (0.1 * metal + 0.7 * chrome) * (1.0 - smoothstep(3.0, 15.0, bend));
    mirrored += wavy * vec3(0.05 * bent.y, 0.09 * bent.x + 0.05 * bent.y, 0.05 * bent.x);
#endif
    float height = mirrored.y;
#ifdef BAKED
    // The horizon is brighter than what lies above and below it.
    vec3 around = mix(GroundColour.rgb * 0.7, above, smoothstep(-0.25, 0.35, height)) *
                  (0.75 + 0.6 * exp(-height * height * 14.0)) * open.g;
#else
    // A street: the ground, walls in shade, and over the roofs a sky that is brightest where it begins and towards the sun. What is
    // dull sees the same, blurred.
    float blur = mix(0.50, 0.05, polish);
    vec2 way = mirrored.xz * inversesqrt(dot(mirrored.xz, mirrored.xz) + 0.0001);
    float roofs = 0.10 + 0.09 * sin(way.x * 4.0 + 1.0) * sin(way.y * 5.0 + 0.5);
    vec3 street = mix(GroundColour.rgb * below, GroundColour.rgb * 0.4 + above * 0.25, smoothstep(-0.12 - blur, 0.02 + blur, height));
    float sunward = max(dot(mirrored, SunDirection.xyz), 0.0);
    vec3 heaven = above * (0.55 + 0.95 * exp(-4.0 * max(height - roofs, 0.0))) + SunColour.rgb * (0.10 * sunward * sunward * sunward);
    vec3 around = mix(street, heaven, smoothstep(roofs - blur, roofs + blur, height)) * (open.g * nearby);
#endif
#if defined(BAKED) && !defined(RELIEF)
    // Panes show the houses on the other side, and the sky above their roofs, a little bent. There are 44 around.
    float turn = atan(mirrored.x, mirrored.z) * 7.0028 + 0.06 * sin(place.x * 3.0 + place.y * 5.0 + place.z * 3.0), house = floor(turn);
    float tall = fract(sin(house * 12.9898) * 437.585), gable = step(0.5, fract(tall * 7.0)) * (1.0 - abs((turn - house) * 2.0 - 1.0));
    float roofs = 0.03 + 0.13 * tall + 0.05 * gable;
    around = mix(GroundColour.rgb * (0.18 + 0.22 * fract(tall * 13.0)), above * 1.1 + 0.25 * FogColour.rgb,
                 smoothstep(roofs, roofs + 0.015, height)) * (0.3 + 0.7 * open.g);
    edge = mix(0.55, 1.0, edge);
#endif
    float sharp = mix(10.0, 90.0, polish);
    float glint = pow(max(dot(mirrored, SunDirection.xyz), 0.0), sharp) * mix(0.15, 1.1, polish);
    vec3 tinted = mix(vec3(0.05), surface * 1.4 + 0.10, metal);
#ifdef BAKED
    vec3 shown = surface * light;
#else
    vec3 shown = surface * light * (1.0 - 0.45 * metal - 0.30 * chrome);
#endif
#ifdef SKIN
    // Gold is brown where it mirrors what is dark, and nearly white where it mirrors the sky above the roofs.
    float band = exp(-12.0 * (height - roofs - 0.12) * (height - roofs - 0.12));
    vec3 deep = surface * (0.20 + 1.1 * surface);
    // Red metal doesn't turn pink there; only what is nearly grey mirrors white.
    float pure = max(surface.r, max(surface.g, surface.b)) - min(surface.r, min(surface.g, surface.b));
    tinted = mix(tinted, mix(deep, surface * 2.0 + 0.14 - 0.11 * smoothstep(0.0, 0.2, pure), band), lustre);
    around *= mix(1.0, 0.40 + 1.3 * band, lustre);
    shown *= 1.0 - 0.65 * lustre;
#ifndef SIMPLE
    // Flakes of metal in the paint, each of which flashes for another eye.
    vec2 flakes = coordinates * 800.0;
    float chance = fract(sin(dot(mod(floor(flakes), 97.0), vec2(12.9898, 78.233))) * 437.585);
    float flash = smoothstep(0.90, 1.0, fract(chance * 17.0 + dot(toEye, vec3(3.0, 5.0, 4.0))));
    flash *= metal * covered * (1.0 - smoothstep(0.7, 1.6, length(fwidth(flakes))));
    tinted += (1.6 * surface + 0.08) * flash;
#endif
#endif
    vec3 skimmed = vec3((0.10 + 0.35 * polish) * edge);
#ifdef SKIN
    skimmed *= mix(vec3(1.0), Sheen.rgb * 2.0, Sheen.a);
#endif
    shown += around * (tinted + skimmed) * mix(0.7, 1.6, polish);
    shown += SunColour.rgb * (glint * sun) * (tinted + 0.12);
#ifdef SKIN
    // A streak of light runs over the rarest when they or their holder turn.
    float run = abs(fract(coordinates.x * 0.9 + coordinates.y * 0.5 + dot(toEye, vec3(1.3, 0.4, 0.9))) - 0.5);
    shown += (surface * 1.3 + 0.10) * (Grip.a * covered * (smoothstep(0.060, 0.045, run) + smoothstep(0.030, 0.015, abs(run - 0.095))));
#endif
#ifndef BAKED
    // The lamp gleams on what is held, in shade as well: steel is told from plastic by it.
    float gleam = pow(max(dot(mirrored, lamp), 0.0), sharp * 0.45) * polish * held;
    shown += (0.5 * SkyColour.rgb + 0.7) * gleam * (tinted * 1.6 + 0.08);
    // In shade it doesn't glow before the dark that is behind it.
    shown *= 1.0 - 0.08 * Eye.w * (1.0 - sun);
#endif
#if defined(BAKED) && !defined(RELIEF)
    // Somebody is at home.
    shown += surface * (1.0 - colour.a) * 1.6;
#endif
#else
#if defined(SNOW) && defined(RELIEF)
    surface *= 0.90;
#endif
    vec3 shown = surface * light;
#if defined(SNOW) && defined(RELIEF)
    // In the sun it is nearly white, whatever colour the evening has, and light that grazes it is scattered inside.
    vec3 evening = SunColour.rgb * sun;
    float white = dot(evening, vec3(0.30, 0.59, 0.11));
    shown += surface * (0.65 * falling * (white - evening) + 0.28 * white * (1.0 - falling));
#ifndef SIMPLE
    // A few crystals, round and about as large as a pixel, others from each place.
    float fromEye = max(length(Eye.xyz - place), 0.25);
    vec3 grid = place * (230.0 / exp2(floor(log2(fromEye)))) + 0.5;
    ivec3 crystal = ivec3(floor(grid));
    uint mixed = uint(crystal.x) * 0x9E3779B1u ^ uint(crystal.y) * 0x85EBCA77u ^ uint(crystal.z) * 0xC2B2AE3Du;
    mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
    float turned = fract(float((mixed ^ mixed >> 12) & 0xFFFFu) / 65535.0 + dot(toEye, vec3(3.1, 2.3, 2.7)));
    float flash = smoothstep(0.993, 1.0, turned) * (1.0 - smoothstep(0.2, 0.4, length(fract(grid) - 0.5)));
    shown += SunColour.rgb * (sun * flash * smoothstep(0.6, 2.0, fromEye) * (1.0 - smoothstep(4.0, 14.0, fromEye)));
#endif
#endif
#if defined(GLEAM) && defined(BAKED)
    // Worn stone and paint shine a little towards the sun, and where one looks along them.
    float along = 1.0 - max(dot(flat_, toEye), 0.0), glint = pow(max(dot(reflect(-toEye, facing), SunDirection.xyz), 0.0), 28.0);
    shown += painted.r * (SunColour.rgb * (glint * sun * 0.22) + SkyColour.rgb * (along * along * along * along * open.g * 0.16));
#endif
#ifndef BAKED
    // Leather, pads and glass have a gleam.
    float polish = lightCoordinates.y;
    vec3 mirrored = reflect(-toEye, facing);
    float glint = pow(max(dot(mirrored, SunDirection.xyz), 0.0), 6.0 + 70.0 * polish * polish);
    shown += SunColour.rgb * (glint * sun * polish * 0.35) + above * (smoothstep(0.0, 0.7, mirrored.y) * open.g * polish * polish * 0.30);
    // A soft rim sets figures off from what is behind them.
    float edge = pow(1.0 - max(dot(facing, toEye), 0.0), 3.0);
#ifdef SKINNED
    // The sky behind them shines along shoulders and hats most.
    float rim = mix(edge, pow(edge, 0.6), away) * (0.55 + 0.45 * facing.y) * shut;
    shown = shown * (1.0 + 0.45 * away) + above * (surface * 1.6 + 0.06) * (rim * (0.9 + 1.8 * away));
#else
    shown += SkyColour.rgb * (surface + 0.02) * (edge * open.g * 0.6);
#endif
#endif
#endif
#ifdef SKIN
    // From afar a rare skin shines by itself, in shade as well.
    float seen = Sheen.a * covered * smoothstep(1.5, 5.0, length(place - Eye.xyz));
    shown += mix(surface, ToLinear(Sheen.rgb), 0.12) * ((1.0 - Eye.w) * seen);
#endif
#if defined(SNOW) && !defined(RELIEF)
    // Mountains far away have been painted with their light, and with the haze before them.
    result = vec4(Finish(mix(surface * 1.12, FogColour.rgb, 0.14)), Tint.a);
#else
    result = vec4(Finish(WithFog(shown, place)), Tint.a);
#endif
}
#endif
