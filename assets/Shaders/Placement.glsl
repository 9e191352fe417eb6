// Where the vertices of a mesh stand in the world: as its object does, or (SKINNED) as its bones do.
layout(location = 0) in vec3 Position;
layout(location = 1) in vec4 Normal;
layout(location = 2) in vec4 Colour;
layout(location = 3) in vec2 Coordinates;
layout(location = 4) in vec2 LightCoordinates;

#ifdef SKINNED
layout(location = 5) in vec4 BoneIndices;
layout(location = 6) in vec4 BoneShares;
uniform vec4 Bones[144];
#else
layout(location = 7) in vec4 RowX;
layout(location = 8) in vec4 RowY;
layout(location = 9) in vec4 RowZ;
#endif

void Place(out vec3 place, out vec3 normal) {
#ifdef SKINNED
    vec4 RowX = vec4(0.0), RowY = vec4(0.0), RowZ = vec4(0.0);
    for (int i = 0; i < 4; ++i) {
        int bone = int(BoneIndices[i]) * 3;
        RowX += Bones[bone] * BoneShares[i];
        RowY += Bones[bone + 1] * BoneShares[i];
        RowZ += Bones[bone + 2] * BoneShares[i];
    }
#endif
    vec4 at = vec4(Position, 1.0);
    place = vec3(dot(RowX, at), dot(RowY, at), dot(RowZ, at));
    normal = vec3(dot(RowX.xyz, Normal.xyz), dot(RowY.xyz, Normal.xyz), dot(RowZ.xyz, Normal.xyz));
}
