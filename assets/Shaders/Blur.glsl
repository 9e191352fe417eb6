// Blurs a picture. Pass 0 copies it into a smaller one, 1 blurs from top to bottom, 2 from side to side. The x and y of
// _Parameter say how far apart the samples lie, in pixels of the source.
#ifdef VERTEX
out vec2 place;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
    place = corner;
}
#else
uniform sampler2D MainTexture;
uniform vec4 _Parameter;
in vec2 place;
out vec4 result;

void main() {
    vec2 pixel = 1.0 / vec2(textureSize(MainTexture, 0));
#if PASS == 0
    // Each of the four lies between pixels, so that 16 of them count.
    result = vec4(0.0);
    for (int i = 0; i < 4; ++i) {
        vec2 corner = vec2(i % 2 == 0 ? -1.0 : 1.0, i < 2 ? -1.0 : 1.0);
        result += texture(MainTexture, place + corner * pixel) * 0.25;
    }
#else
    const float weights[4] = float[](0.2270270, 0.1945946, 0.1216216, 0.0702703);
    vec2 way = PASS == 1 ? vec2(0.0, pixel.y * _Parameter.y) : vec2(pixel.x * _Parameter.x, 0.0);
    result = texture(MainTexture, place) * weights[0];
    for (int i = 1; i < 4; ++i) {
        result += (texture(MainTexture, place + way * float(i)) + texture(MainTexture, place - way * float(i))) * weights[i];
    }
#endif
}
#endif
