//: shader "Project/Clouds"
//: queue 2600
//: blend glow
//: cull off
//: value _Cover .45
// One of many shells of clouds round the eye, behind all that is solid. Together they are dense in the middle and frayed above and below.
#include "frame"

#ifdef VERTEX
layout(location = 0) in vec3 inPosition;
layout(location = 8) in vec4 copyX;
layout(location = 9) in vec4 copyY;
layout(location = 10) in vec4 copyZ;
out vec3 way;

void main() {
    vec4 own = vec4(inPosition, 1);
    way = vec3(dot(copyX, own), dot(copyY, own), dot(copyZ, own)) - eye.xyz;
    gl_Position = toClip * vec4(eye.xyz + way, 1);
    // However large the shells are, sight doesn't end before them.
    gl_Position.z = gl_Position.w * .99998;
}
#else
in vec3 way;
out vec4 result;
uniform sampler2D _Noise;
uniform float _cloudsPosition, _cloudsHeight, _cloudsSamples, _Cover;

void main() {
    vec3 d = normalize(way);
    if (d.y < .02) discard;
    float outwards = (length(way) - _cloudsPosition) / (_cloudsHeight * .1);
    vec2 at = d.xz / (d.y + .15) * (1. + outwards * .06) + wind.xy * eye.w * .02;
    float thick = texture(_Noise, at * .11).g * .65 + texture(_Noise, at * .37).r * .35;
    float there = smoothstep(1. - _Cover, 1. - _Cover + .18, thick + .12 - abs(outwards) * .2) * smoothstep(.02, .2, d.y);
    float share = 1. - pow(1. - .92 * there, 4. / max(_cloudsSamples, 4.));
    vec3 color = mix(vec3(.42, .42, .52), vec3(.95, .80, .72), outwards * .5 + .5) + vec3(.55, .24, .05) * pow(max(dot(d, sun.xyz), 0.), 6.);
    result = vec4(develop(vec4(color, 0)).rgb * share, share);
}
#endif
