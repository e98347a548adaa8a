using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Platform;

public interface IClipboard
{
    /// <summary>Empty if there is none.</summary>
    string Text { get; set; }
}

/// <summary>Shared with all programs. Needs an open window.</summary>
public sealed class WindowClipboard : IClipboard
{
    public string Text
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }
}

/// <summary>For games without a window.</summary>
public sealed class MemoryClipboard : IClipboard
{
    public string Text { get; set; } = "";
}
