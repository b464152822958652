// One triangle over the whole picture.
#ifdef VERTEX
out vec2 uv;
void main() {
    uv = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
    gl_Position = vec4(uv * 2. - 1., FAR, 1);
}
#else
in vec2 uv;
out vec4 result;
#endif
