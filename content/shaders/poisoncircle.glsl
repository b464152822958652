//: shader "Project/UI/Poison Circle"
//: queue 3000
//: blend mix
//: depth off
//: cull off
//: value _Params1 1 1 0 0
//: value _Radius 1
// The map outside the safe zone lies under a blue veil, with a bright line at its border.
#ifdef VERTEX
layout(location = 0) in vec2 inPosition;
layout(location = 1) in vec2 inUV;
layout(location = 2) in vec4 inColor;
layout(location = 3) in vec2 inExtra;
uniform mat4 _Canvas;
out vec2 uv;
out vec4 color;
void main() {
    uv = inUV;
    color = inColor;
    gl_Position = _Canvas * vec4(inPosition, 0, 1);
}
#else
in vec2 uv;
in vec4 color;
out vec4 result;
uniform vec4 _Params1;
uniform float _Radius;
void main() {
    float away = distance(uv * _Params1.xy, _Params1.zw) - _Radius, soft = fwidth(away);
    float outside = smoothstep(-soft, soft, away), line = 1.0 - smoothstep(2.0, 2.0 + soft, abs(away));
    result = vec4(mix(color.rgb, vec3(0.56, 0.83, 1), line), max(color.a * outside, line));
}
#endif
