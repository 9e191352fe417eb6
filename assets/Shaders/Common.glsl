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
    // What is near stays clear; far away it is warm towards the sun, and blue on the other side.
    vec3 way = place - Eye.xyz;
    float distance = length(way), toSun = 0.5 + 0.5 * dot(way, SunDirection.xyz) / max(distance, 0.001);
    vec3 haze = FogColour.rgb * mix(vec3(0.86, 0.95, 1.10), vec3(1.10, 1.02, 0.92), toSun * toSun);
    return mix(colour, haze, 1.0 - exp(-distance * FogColour.w * (0.003 + 0.00009 * distance)));
}

// Bright light fades into white late, deep shade into black, and colours keep their strength; then the screen's own curve.
vec3 Finish(vec3 colour) {
    colour *= 1.05;
    colour = 1.05 * colour * (2.51 * colour + 0.05) / (colour * (2.43 * colour + 0.90) + 0.16);
    colour = mix(vec3(dot(colour, vec3(0.30, 0.59, 0.11))), colour, 1.20);
    return sqrt(clamp(colour, 0.0, 1.0));
}
