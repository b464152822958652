//: shader "Hidden/Metres"
// How far ahead of the eye each point lies. Of several samples (pass 1) the nearest counts.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
#if PASS == 0
uniform sampler2D _Source;
#else
uniform sampler2DMS _Source;
#endif
uniform vec4 _Place; // samples

void main() {
    float depth = 1., near = viewRight.w, far = viewUp.w;
    for (int i = 0; i < int(_Place.x); i++) depth = min(depth, texelFetch(_Source, ivec2(gl_FragCoord.xy), i).r);
    result = vec4(near * far / (near + (1. - depth) * (far - near)));
}
#endif
