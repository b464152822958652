//: shader "Hidden/Mixture"
// What is half there is drawn point by point. Neighbours hold all shares of it between them, so their mean shows it as if one could see through.
#define FAR 0.
#include "frame"
#include "screen"

#ifdef FRAGMENT
uniform sampler2D _Source;

void main() {
    ivec2 p = ivec2(gl_FragCoord.xy), last = textureSize(_Source, 0) - 1;
    vec4 own = texelFetch(_Source, p, 0);
    vec3 sum = vec3(0);
    float marks = 0.;
    for (int y = -1; y <= 1; y++) for (int x = -1; x <= 1; x++) {
        vec4 c = texelFetch(_Source, clamp(p + ivec2(x, y), ivec2(0), last), 0);
        // As an eye would mix them: one bright point must not outshine the others.
        sum += sqrt(max(c.rgb, 0.));
        marks += markOf(c.a);
    }
    sum /= 9.;
    float share = markOf(own.a) > 0. ? markOf(own.a) : min(marks * .3, 1.);
    result = vec4(mix(own.rgb, sum * sum, share), 1);
}
#endif
