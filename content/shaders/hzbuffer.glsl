//: shader "Hidden/HZBuffer"
// The farthest depth of all points that one of a square picture covers, if only in part. Pass 1 copies one of the ever smaller copies as it is.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source;
uniform float dstSizeX, dstSizeY, srcMip;

void main() {
#if PASS == 1
    result = texelFetch(_Source, ivec2(gl_FragCoord.xy), int(srcMip));
#else
    ivec2 size = textureSize(_Source, 0);
    vec2 scale = vec2(size) / vec2(dstSizeX, dstSizeY), at = gl_FragCoord.xy;
    ivec2 from = ivec2((at - .5) * scale), to = min(ivec2(ceil((at + .5) * scale)), size);
    float far = 0.;
    for (int y = from.y; y < to.y; y++)
        for (int x = from.x; x < to.x; x++) far = max(far, texelFetch(_Source, ivec2(x, y), 0).r);
    result = vec4(far);
#endif
}
#endif
