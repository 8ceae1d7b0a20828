using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>Draws with the graphics card.</summary>
internal sealed unsafe class OpenGlSurface : IWindowSurface
{
    private const uint Rgba8 = 0x8058;
    private const int WantedStencilBits = 8;

    /// <summary>Graphics cards as Linux shows them: in general, NVIDIA's own driver, and Linux inside of Windows.</summary>
    private static readonly string[] CardDevices = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly GRGlInterface functions;
    private readonly GRContext graphics;
    private GRBackendRenderTarget? target;
    private SKSurface? surface;

    private OpenGlSurface(SDL_Window* window, SDL_GLContextState* context, GRGlInterface functions, GRContext graphics)
    {
        this.window = window;
        this.context = context;
        this.functions = functions;
        this.graphics = graphics;
    }

    /// <summary>Whether trying is worth its time: without a card OpenGL takes a second to start and then runs on the processor.</summary>
    public static bool HasGraphicsCard() => !OperatingSystem.IsLinux() || CardDevices.Any(Path.Exists);

    /// <summary>To be called before the window is made.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, WantedStencilBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }

    /// <summary>Null where the window has no usable context, or one that the processor only pretends to have.</summary>
    public static OpenGlSurface? TryCreate(SDL_Window* window, bool evenIfSlow)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null) return null;
        // Functions of EGL that answer under GLX crash there.
        var functions = GRGlInterface.Create(static name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        var graphics = functions is null || (!evenIfSlow && IsEmulated()) ? null : GRContext.CreateGl(functions);
        if (graphics is null)
        {
            functions?.Dispose();
            SDL_GL_DestroyContext(context);
            return null;
        }
        SDL_GL_SetSwapInterval(1);
        var made = new OpenGlSurface(window, context, functions!, graphics);
        int width, height;
        if (SDL_GetWindowSizeInPixels(window, &width, &height) && made.Fit(width, height)) return made;
        made.Dispose();
        return null;
    }

    public void Draw(int width, int height, PaintFrame paint)
    {
        if ((target!.Width != width || target.Height != height) && !Fit(width, height))
            throw new InvalidOperationException("The graphics card gives no surface to draw on.");
        paint(surface!.Canvas, holdsLastPicture: false);
        surface.Canvas.Flush();
        graphics.Flush();
        SDL_GL_SwapWindow(window);
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        graphics.Dispose();
        functions.Dispose();
        SDL_GL_DestroyContext(context);
    }

    private bool Fit(int width, int height)
    {
        surface?.Dispose();
        target?.Dispose();
        int stencilBits;
        SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, &stencilBits);
        target = new GRBackendRenderTarget(width, height, 0, stencilBits, new GRGlFramebufferInfo(0, Rgba8));
        surface = SKSurface.Create(graphics, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        return surface is not null;
    }

    /// <summary>Skia's own software drawing is quicker than an OpenGL that runs on the processor.</summary>
    private static bool IsEmulated()
    {
        const uint rendererName = 0x1F01;
        var getString = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString");
        var renderer = getString is null ? null : System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)getString(rendererName));
        return renderer is null || renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("SwiftShader");
    }
}
