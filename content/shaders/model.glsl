// Corners of meshes, with bones or without, one copy after the other.
#ifdef VERTEX
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec4 inNormal;
layout(location = 2) in vec4 inColor;
layout(location = 3) in vec4 inFinish;
layout(location = 4) in vec2 inUV;
layout(location = 5) in uvec4 inBones;
layout(location = 6) in vec2 inSmooth;
layout(location = 8) in vec4 copyX;
layout(location = 9) in vec4 copyY;
layout(location = 10) in vec4 copyZ;
layout(location = 11) in vec4 copyExtra;

#ifdef SKINNED
uniform sampler2D _Bones;

vec3 byBone(uint bone, vec4 v) {
    int number = int(copyExtra.y) + int(bone);
    ivec2 at = ivec2((number & 255) * 3, number >> 8);
    return vec3(dot(texelFetch(_Bones, at, 0), v), dot(texelFetch(_Bones, at + ivec2(1, 0), 0), v), dot(texelFetch(_Bones, at + ivec2(2, 0), 0), v));
}

vec3 toWorld(vec4 v) {
    vec3 first = byBone(inBones.x, v);
    return inBones.z == 255u ? first : mix(byBone(inBones.y, v), first, float(inBones.z) / 255.);
}
#else
vec3 toWorld(vec4 v) { return vec3(dot(copyX, v), dot(copyY, v), dot(copyZ, v)); }
#endif

vec3 blown(vec3 p) {
    float way = inFinish.x;
#ifndef SKINNED
#ifdef BREEZE
    p.xz += way * blowing(p);
#else
    if (way > 0.)
        p.xz += way * (.16 * wind.z * vec2(sin(eye.w * wind.w + p.x * .35 + p.z * .2), cos(eye.w * wind.w * .8 + p.z * .4)) + wind.xy);
#endif
#endif
    return p;
}
#endif
