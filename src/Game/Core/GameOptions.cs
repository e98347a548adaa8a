using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>What the game is told from outside: all that differs between a player's machine and a test.</summary>
public sealed record GameOptions
{
    /// <summary>The folder with design data and texts.</summary>
    public string Content { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    public required DesignData Design { get; init; }

    /// <summary>Where a server tells how to reach it. Our own may still be starting.</summary>
    public required Task<ServerAddress> Gateway { get; init; }

    /// <summary>The server that holds the player's own world, if another program runs it.</summary>
    public ServerAddress? OwnServer { get; init; }

    /// <summary>Null in somebody else's world.</summary>
    public IOwnWorld? World { get; init; }

    public required ISaveService Settings { get; init; }

    public required Secrets Secrets { get; init; }

    public required Device Device { get; init; }

    /// <summary>For caches and records. Without them, none are kept.</summary>
    public Folders? Folders { get; init; }

    /// <summary>
    /// Whether the first start asks what may be recorded. Otherwise everything starts refused, whatever is saved.
    /// </summary>
    public bool AsksForConsent { get; init; }

    /// <summary>Whether everything is refused for the whole run: not even the settings can allow it.</summary>
    public bool IsPrivate { get; init; }

    /// <summary>Whether an offer may open by itself when the player comes in.</summary>
    public bool PromotesOffers { get; init; }

    /// <summary>Whether newcomers are led, and new features introduced.</summary>
    public bool HasTutorial { get; init; }

    /// <summary>This machine's clock. It only counts until the server has told its time.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Opens pages in the player's browser.</summary>
    public Links Links { get; init; } = new();

    /// <summary>Null where the desktop shows none.</summary>
    public IDesktopNotifications? Notifications { get; init; }

    /// <summary>The link that the game was started with, if any.</summary>
    public string? LaunchLink { get; init; }

    public PluginInitializationStatusService Plugins { get; init; } = new();

    /// <summary>Offers the developer console.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>Whether the program acts on <see cref="IRestartAppHandler.RestartExitCode"/>.</summary>
    public bool CanRestart { get; init; }

    /// <summary>Seconds that the loading screen stays once the player is in.</summary>
    public float LoadingScreenHideDelay { get; init; } = .5f;
}
