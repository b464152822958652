//: shader "Project/Effect/Highlight"
//: queue 3100
//: blend glow
//: value _Color 1 0 0 1
//: value _FresnelPower 2
// A body that shines through all before it. It is pressed into the nearest slice of depth, so that it hides its own back but nothing hides it.
#include "frame"
#include "model"

#ifdef VERTEX
out vec3 position, normal;
void main() {
    position = blown(toWorld(vec4(inPosition, 1)));
    normal = toWorld(vec4(inNormal.xyz, 0));
    gl_Position = toClip * vec4(position, 1);
    gl_Position.z = gl_Position.z * .004 - gl_Position.w * .995;
}
#else
in vec3 position, normal;
out vec4 result;
uniform vec4 _Color;
uniform float _FresnelPower;
void main() {
    vec3 n = normalize(normal);
    float rim = pow(1. - max(dot(n, normalize(eye.xyz - position)), 0.), _FresnelPower), form = .55 + .45 * n.y;
    // Deep and calm inside, hot at the rim: a shape that reads at forty points.
    vec3 c = _Color.rgb * (.10 + .20 * form + .9 * rim) + vec3(.25, .22, .10) * rim;
    float share = .86 * _Color.a;
    result = vec4(develop(vec4(c, 0)).rgb * share, share);
}
#endif
