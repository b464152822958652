//: shader "Project/UI/Mask"
//: queue 3000
//: blend mix
//: depth off
//: cull off
//: keywords _ROUND_ON
//: value _Alpha 0.85
//: value _Width 0
//: value _Height 0
//: value _X 0
//: value _Y 0
//: value _Scale 1
//: value _Radius 0
// Dark everywhere but in a hole, whose place and size are shares of the screen.
#ifdef VERTEX
layout(location = 0) in vec2 inPosition;
layout(location = 1) in vec2 inUV;
layout(location = 2) in vec4 inColor;
layout(location = 3) in vec2 inExtra;
uniform mat4 _Canvas;
out vec2 at;
out vec4 color;
void main() {
    color = inColor;
    gl_Position = _Canvas * vec4(inPosition, 0, 1);
    at = gl_Position.xy * 0.5 + 0.5;
}
#else
in vec2 at;
in vec4 color;
out vec4 result;
uniform float _Alpha, _Width, _Height, _X, _Y, _Scale, _Radius;
void main() {
#ifdef _ROUND_ON
    vec2 way = (at - vec2(_X, _Y)) * vec2(1, 1 / _Scale);
    bool hole = length(way) < _Radius;
#else
    bool hole = at.x > _X && at.y > _Y && at.x < _X + _Width && at.y < _Y + _Height;
#endif
    result = vec4(color.rgb, hole ? 0.0 : _Alpha);
}
#endif
