//: shader "Project/UI/Default"
//: queue 3000
//: blend mix
//: depth off
//: cull off
//: value _Color 1 1 1 1
// Widgets and texts, in colours as the screen shows them.
#ifdef VERTEX
layout(location = 0) in vec2 inPosition;
layout(location = 1) in vec2 inUV;
layout(location = 2) in vec4 inColor;
layout(location = 3) in vec2 inExtra;
uniform mat4 _Canvas;
out vec2 uv, extra;
out vec4 color;
void main() {
    uv = inUV;
    extra = inExtra;
    color = inColor;
    gl_Position = _Canvas * vec4(inPosition, 0, 1);
}
#else
in vec2 uv, extra;
in vec4 color;
out vec4 result;
uniform sampler2D _MainTex;
uniform vec4 _Color;
void main() { result = color * _Color * texture(_MainTex, uv); }
#endif
