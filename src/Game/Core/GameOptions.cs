using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>What the game is told from outside: all that differs between a player's machine and a test.</summary>
public sealed record GameOptions
{
    /// <summary>The folder with design data and texts.</summary>
    public string Content { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    public required DesignData Design { get; init; }

    /// <summary>Where a server tells how to reach it. Our own may still be starting.</summary>
    public required Task<Uri> Gateway { get; init; }

    public required ISaveService Settings { get; init; }

    public required Secrets Secrets { get; init; }

    public required Device Device { get; init; }

    public IClipboard Clipboard { get; init; } = new MemoryClipboard();

    /// <summary>This machine's clock. It only counts until the server has told its time.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;
}
