// What all shaders of the scene know. Colours are linear until Finish.

layout(std140) uniform Frame {
    mat4 ViewProjection;
    mat4 SunMatrix;
    // w: 1 for a camera that shows what the player holds, 0 for all others.
    vec4 Eye;
    // From the ground up to the sun; w is 1 when there is a shadow map.
    vec4 SunDirection;
    vec4 SunColour;
    vec4 SkyColour;
    vec4 GroundColour;
    // w: how much of it is there at 100 m.
    vec4 FogColour;
    // The light that was worked out beforehand: its lowest corner and one over its size.
    vec4 ProbesCorner;
    vec4 ProbesScale;
    // Place and reach, then colour.
    vec4 Lamps[8];
};

vec3 ToLinear(vec3 colour) { return colour * colour; }

vec3 WithFog(vec3 colour, vec3 place) {
    float distance = length(place - Eye.xyz);
    return mix(colour, FogColour.rgb, 1.0 - exp(-distance * FogColour.w * 0.01));
}

// Bright light fades into white, deep shade into black, and colours keep their strength; then the screen's own curve.
vec3 Finish(vec3 colour) {
    colour *= 0.74;
    colour = colour * (2.51 * colour + 0.06) / (colour * (2.43 * colour + 0.59) + 0.14);
    // Shade turns to violet, light to gold.
    float bright = dot(colour, vec3(0.30, 0.59, 0.11));
    colour = mix(vec3(bright), colour, 1.12) * mix(vec3(1.02, 0.95, 1.14), vec3(1.02, 1.0, 0.96), smoothstep(0.0, 0.5, bright));
    return sqrt(clamp(colour, 0.0, 1.0));
}
