//: shader "Hidden/Focus"
// Blurs what lies far behind the focus. 0 picks it at half size, 1 spreads it over a disc, 2 puts it back behind what is sharp.
// Colours travel multiplied by their blur, so that a sharp figure leaves no halo on its background.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source, _Second, _Metres;

const float widest = .0075; // of the picture's height

float blurAt(ivec2 p) { return clamp(1.1 - 1.1 * (viewForward.w * 1.3 + .8) / texelFetch(_Metres, p, 0).r, 0., 1.); }

void main() {
#if PASS == 0
    result = vec4(0);
    for (int i = 0; i < 4; i++) {
        ivec2 p = ivec2(gl_FragCoord.xy) * 2 + ivec2(i & 1, i >> 1);
        result += vec4(texelFetch(_Source, p, 0).rgb, 1) * blurAt(p) * .25;
    }
#elif PASS == 1
    const int taps = TIER == 0 ? 8 : 24;
    vec4 sum = texture(_Source, uv);
    vec2 reach = sum.a * widest * vec2(screen.y * screen.z, 1);
    for (int i = 0; i < taps; i++) sum += texture(_Source, uv + onDisc(i, taps) * reach);
    result = sum / float(taps + 1);
#else
    ivec2 p = ivec2(gl_FragCoord.xy);
    vec4 soft = texture(_Second, uv);
    result = vec4(mix(texelFetch(_Source, p, 0).rgb, soft.rgb / max(soft.a, .004), smoothstep(.05, .45, min(blurAt(p), soft.a * 4.))), 1);
#endif
}
#endif
