//: shader "Hidden/RadialBlur"
// 0 blurs towards a point, 1 mixes the sharp picture with the blurred one, most at its border.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source, _SourceTex, _BlurTex;
uniform vec4 _Params; // centre, amount, share
uniform float _SampleDist;

void main() {
#if PASS == 0
    vec2 way = (_Params.xy - uv) * _Params.z * .12;
    vec4 sum = texture(_SourceTex, uv);
    int taps = int(_SampleDist);
    for (int i = 1; i <= taps; i++) sum += texture(_SourceTex, uv + way * float(i) / float(taps) * 2.);
    result = sum / float(taps + 1);
#else
    vec4 sharp = texture(_Source, uv);
    result = vec4(mix(sharp.rgb, texture(_BlurTex, uv).rgb, clamp(distance(uv, _Params.xy) * _Params.w * min(_Params.z * 6., 1.), 0., 1.)), sharp.a);
#endif
}
#endif
