// Shows the picture where the mask is opaque.
precision mediump float;
uniform sampler2D u_texture;
uniform sampler2D u_mask;
uniform vec2 v_offset;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    gl_FragColor = v_color * texture2D(u_texture, v_texCoord) * texture2D(u_mask, v_texCoord - v_offset).a;
}
