//: shader "Project/Effect/Highlight"
//: queue 3100
//: blend glow
//: value _Color 1 0 0 1
//: value _FresnelPower 2
#include "frame"
#include "model"

#ifdef VERTEX
out vec3 position, normal;
void main() {
    position = blown(toWorld(vec4(inPosition, 1)));
    normal = toWorld(vec4(inNormal.xyz, 0));
    gl_Position = toClip * vec4(position, 1);
}
#else
in vec3 position, normal;
out vec4 result;
uniform vec4 _Color;
uniform float _FresnelPower;
void main() {
    float rim = pow(1. - max(dot(normalize(normal), normalize(eye.xyz - position)), 0.), _FresnelPower);
    result = vec4(_Color.rgb * (.15 + rim), _Color.a * .35);
}
#endif
