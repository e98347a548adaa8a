using Kestrel.Tidewood.Engine.Window;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>
/// Smooths the edges of what is drawn between <see cref="Begin"/> and <see cref="End"/>. The window could do that too,
/// but only by a choice made before it opens.
/// </summary>
sealed unsafe class MultisampleTarget : IDisposable
{
    const int Samples = 4;
    const uint ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9, Renderbuffer = 0x8D41;
    const uint Rgba8 = 0x8058, Depth24 = 0x81A6;
    const uint ColorBit = 0x4000, Nearest = 0x2600;

    // Raylib has no calls for buffers with several samples.
    readonly delegate* unmanaged<int, uint*, void>
        create = (delegate* unmanaged<int, uint*, void>)GraphicsCard.Function("glGenRenderbuffers"),
        delete = (delegate* unmanaged<int, uint*, void>)GraphicsCard.Function("glDeleteRenderbuffers");

    readonly delegate* unmanaged<uint, uint, void> bind =
        (delegate* unmanaged<uint, uint, void>)GraphicsCard.Function("glBindRenderbuffer");

    readonly delegate* unmanaged<uint, int, uint, int, int, void> allocate =
        (delegate* unmanaged<uint, int, uint, int, int, void>)GraphicsCard.Function("glRenderbufferStorageMultisample");

    readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> blit =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)
        GraphicsCard.Function("glBlitFramebuffer");

    readonly uint[] buffers = new uint[2];
    (int Width, int Height) size;
    uint target;

    /// <summary>False if the driver can't: the drawing then goes to the window, and there is nothing to end.</summary>
    public bool Begin()
    {
        var wanted = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        if (wanted != size) Resize(wanted);
        if (target == 0) return false;

        Rlgl.EnableFramebuffer(target);
        Rlgl.ClearScreenBuffers();
        return true;
    }

    /// <summary>Copies the picture to the window.</summary>
    public void End()
    {
        Rlgl.BindFramebuffer(ReadFramebuffer, target);
        Rlgl.BindFramebuffer(DrawFramebuffer, 0);
        blit(0, 0, size.Width, size.Height, 0, 0, size.Width, size.Height, ColorBit, Nearest);
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Frees its memory until the next <see cref="Begin"/>.</summary>
    public void Dispose()
    {
        size = default;
        if (target == 0) return;

        fixed (uint* ids = buffers) delete(1, ids);
        Rlgl.UnloadFramebuffer(target); // Takes the depth buffer with it.
        target = 0;
    }

    void Resize((int Width, int Height) wanted)
    {
        Dispose();
        size = wanted;
        if (allocate is null) return;

        target = Rlgl.LoadFramebuffer();
        fixed (uint* ids = buffers) create(buffers.Length, ids);
        Attach(buffers[0], Rgba8, FramebufferAttachType.ColorChannel0);
        Attach(buffers[1], Depth24, FramebufferAttachType.Depth);
        if (Rlgl.FramebufferComplete(target)) return;

        Dispose();
        size = wanted;
    }

    void Attach(uint buffer, uint format, FramebufferAttachType place)
    {
        bind(Renderbuffer, buffer);
        allocate(Renderbuffer, Samples, format, size.Width, size.Height);
        Rlgl.FramebufferAttach(target, buffer, place, FramebufferAttachTextureType.Renderbuffer, 0);
    }
}
