using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Platform;

public interface IClipboard
{
    /// <summary>Empty if it holds no text. Done at once, unless another program takes its time.</summary>
    Task<string> ReadAsync();

    void Write(string text);
}

/// <summary>Shared with all programs. Needs an open window.</summary>
public sealed class WindowClipboard : IClipboard
{
    public Task<string> ReadAsync() => Task.FromResult(Raylib.GetClipboardText_() ?? "");

    public void Write(string text) => Raylib.SetClipboardText(text);
}

/// <summary>For games without a window.</summary>
public sealed class MemoryClipboard : IClipboard
{
    string text = "";

    /// <summary>For trying out what a busy program does.</summary>
    public Task Answering { get; set; } = Task.CompletedTask;

    public async Task<string> ReadAsync()
    {
        await Answering;
        return text;
    }

    public void Write(string text) => this.text = text;
}
