// Smooths the edges of a picture that was drawn without further samples: where brightness changes from one pixel to the
// next, it mixes pixels along the edge. Elsewhere it sharpens. The picture may be smaller than the screen. SIMPLE only shows it.
#ifdef VERTEX
out vec2 place;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
    place = corner;
}
#else
uniform sampler2D MainTexture;
in vec2 place;
out vec4 result;

float Brightness(vec3 colour) { return dot(colour, vec3(0.30, 0.59, 0.11)); }

void main() {
#ifdef SIMPLE
    result = vec4(texture(MainTexture, place).rgb, 1.0);
#else
    vec2 pixel = 1.0 / vec2(textureSize(MainTexture, 0));
    vec3 here = textureLod(MainTexture, place, 0.0).rgb;
    // Between the pixels, so that each sees four.
    float upperLeft = Brightness(textureLod(MainTexture, place + vec2(-0.5, 0.5) * pixel, 0.0).rgb);
    float upperRight = Brightness(textureLod(MainTexture, place + vec2(0.5, 0.5) * pixel, 0.0).rgb);
    float lowerLeft = Brightness(textureLod(MainTexture, place + vec2(-0.5, -0.5) * pixel, 0.0).rgb);
    float lowerRight = Brightness(textureLod(MainTexture, place + vec2(0.5, -0.5) * pixel, 0.0).rgb);
    float middle = Brightness(here);
    float least = min(middle, min(min(upperLeft, upperRight), min(lowerLeft, lowerRight)));
    float most = max(middle, max(max(upperLeft, upperRight), max(lowerLeft, lowerRight)));
    // Away from edges the grain of surfaces is drawn a little sharper, less and less towards them: edges have no bright rim, and
    // nothing flickers while one moves.
    float around = 0.25 * (upperLeft + upperRight + lowerLeft + lowerRight), limit = max(0.045, most * 0.11);
    float calm = max(1.0 - (most - least) / limit, 0.0);
    result = vec4(here * (1.0 + clamp(1.2 * (middle - around) / max(middle, 0.1), -0.06, 0.06) * calm), 1.0);
    if (calm > 0.0) return;

    vec2 along = vec2((upperLeft + upperRight) - (lowerLeft + lowerRight), (upperLeft + lowerLeft) - (upperRight + lowerRight));
    float shortest = min(abs(along.x), abs(along.y)) + max((upperLeft + upperRight + lowerLeft + lowerRight) * 0.03, 0.008);
    along = clamp(along / shortest, -6.0, 6.0) * pixel;
    vec3 near = 0.5 * (textureLod(MainTexture, place + along * (1.0 / 3.0 - 0.5), 0.0).rgb +
                       textureLod(MainTexture, place + along * (2.0 / 3.0 - 0.5), 0.0).rgb);
    vec3 wide = near * 0.5 + 0.25 * (textureLod(MainTexture, place - along * 0.5, 0.0).rgb +
                                     textureLod(MainTexture, place + along * 0.5, 0.0).rgb);
    float found = Brightness(wide);
    result = vec4(found < least || found > most ? near : wide, 1.0);
#endif
}
#endif
