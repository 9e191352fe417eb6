// Particles, trails, flares and marks: flat pictures without light of their own direction.
//   GLOWING   adds to what is behind it
//   LIT       is as bright as its surroundings
#include "Common"

#ifdef VERTEX
#include "Placement"

out vec3 place;
out vec4 colour;
out vec2 coordinates;

void main() {
    vec3 normal;
    Place(place, normal);
    colour = Colour;
    coordinates = Coordinates;
    gl_Position = ViewProjection * vec4(place, 1.0);
}
#else
uniform sampler2D MainTexture;
uniform highp sampler3D LightField;
uniform vec4 Tint;
in vec3 place;
in vec4 colour;
in vec2 coordinates;
out vec4 result;

void main() {
    vec4 shown = texture(MainTexture, coordinates) * colour * Tint;
    vec3 light = vec3(1.0);
#ifdef LIT
    vec2 open = texture(LightField, (place - FieldCorner.xyz) * FieldScale.xyz).rg;
    light = SunColour.rgb * (open.r * 0.5) + SkyColour.rgb * (open.g * 0.85 + 0.15);
#endif
#ifdef GLOWING
    result = vec4(shown.rgb * shown.a, 0.0);
#else
    result = vec4(Finish(WithFog(ToLinear(shown.rgb) * light, place)) * shown.a, shown.a);
#endif
}
#endif
