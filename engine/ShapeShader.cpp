#include "engine/ShapeShader.h"

#include <array>

#include <SDL_opengles2.h>

#include "engine/Log.h"

namespace {
// Attributes past those of SDL, which expects to find its own as it left them.
constexpr GLuint kCorner = 6;
constexpr GLuint kPlace = 7;

constexpr const char* kVertexSource = R"(
attribute vec2 corner;
attribute vec2 place;
uniform vec2 screen;
varying vec2 shownPlace;
void main()
{
    shownPlace = place;
    gl_Position = vec4(2.0 * corner.x / screen.x - 1.0, 1.0 - 2.0 * corner.y / screen.y, 0.0, 1.0);
})";

constexpr const char* kFragmentSource = R"(
precision mediump float;
uniform sampler2D picture;
varying vec2 shownPlace;
void main()
{
    if (texture2D(picture, shownPlace).a == 0.0)
        discard;
    gl_FragColor = vec4(1.0);
})";

void attach(GLuint program, GLenum kind, const char* source)
{
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader); // Once the program is.
}

GLuint makeProgram()
{
    const GLuint program = glCreateProgram();
    attach(program, GL_VERTEX_SHADER, kVertexSource);
    attach(program, GL_FRAGMENT_SHADER, kFragmentSource);
    glBindAttribLocation(program, kCorner, "corner");
    glBindAttribLocation(program, kPlace, "place");
    glLinkProgram(program);
    GLint isLinked = GL_FALSE;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (!isLinked)
        log(LogLevel::Error, "renderer", "no shapes: the shader doesn't link");
    return program;
}
}

void ShapeShader::draw(SDL_Texture* picture, std::span<const SDL_Vertex> corners)
{
    GLint previous = 0;
    glGetIntegerv(GL_CURRENT_PROGRAM, &previous);
    std::array<GLint, 4> viewport {};
    glGetIntegerv(GL_VIEWPORT, viewport.data());
    if (!m_program)
        m_program = makeProgram();
    glUseProgram(m_program);
    glUniform2f(
        glGetUniformLocation(m_program, "screen"), static_cast<float>(viewport[2]), static_cast<float>(viewport[3]));
    SDL_GL_BindTexture(picture, nullptr, nullptr);

    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glVertexAttribPointer(kCorner, 2, GL_FLOAT, GL_FALSE, sizeof(SDL_Vertex), &corners.data()->position);
    glVertexAttribPointer(kPlace, 2, GL_FLOAT, GL_FALSE, sizeof(SDL_Vertex), &corners.data()->tex_coord);
    glEnableVertexAttribArray(kCorner);
    glEnableVertexAttribArray(kPlace);
    for (size_t first = 0; first < corners.size(); first += 4)
        glDrawArrays(GL_TRIANGLE_FAN, static_cast<GLint>(first), 4);
    glDisableVertexAttribArray(kCorner);
    glDisableVertexAttribArray(kPlace);
    glUseProgram(static_cast<GLuint>(previous));
}
