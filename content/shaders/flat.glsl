//: shader "Project/UI/Default"
//: queue 3000
//: blend mix
//: depth off
//: cull off
//: keywords _BLURBACKGROUND_ON _GRAY_ON _TOCOLORSPACE_TO_LINEAR _TOCOLORSPACE_TO_GAMMA
//: value _Color 1 1 1 1
//: value _MainTex_ST 1 1 0 0
// Widgets and texts, in colours as the screen shows them.
#ifdef VERTEX
layout(location = 0) in vec2 inPosition;
layout(location = 1) in vec2 inUV;
layout(location = 2) in vec4 inColor;
layout(location = 3) in vec2 inExtra;
uniform mat4 _Canvas;
uniform vec4 _MainTex_ST;
out vec2 uv, extra, place;
out vec4 color;
void main() {
    uv = inUV * _MainTex_ST.xy + _MainTex_ST.zw;
    extra = inExtra;
    color = inColor;
    gl_Position = _Canvas * vec4(inPosition, 0, 1);
    place = gl_Position.xy / gl_Position.w * 0.5 + 0.5;
}
#else
in vec2 uv, extra, place;
in vec4 color;
out vec4 result;
uniform sampler2D _MainTex;
uniform vec4 _Color;
#ifdef _BLURBACKGROUND_ON
uniform sampler2D _BlurTexture;
#endif
void main() {
    result = color * _Color * texture(_MainTex, uv);
#ifdef _BLURBACKGROUND_ON
    vec3 behind = texture(_BlurTexture, place).rgb;
    // Nearly solid, but soft where the widget's own edge is.
    result = vec4(mix(behind, result.rgb, result.a), min(result.a * 2.0, 1.0));
#endif
#ifdef _GRAY_ON
    result.rgb = vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114)));
#endif
#ifdef _TOCOLORSPACE_TO_LINEAR
    result.rgb = pow(result.rgb, vec3(2.2));
#endif
#ifdef _TOCOLORSPACE_TO_GAMMA
    result.rgb = pow(result.rgb, vec3(1 / 2.2));
#endif
}
#endif
