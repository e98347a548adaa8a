using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Environments;

namespace Kestrel.Tidewood.Game.Inbox.News;

/// <summary>The news version was fetched.</summary>
public sealed record BlogVersionUpdatedEvent : IGameEvent;

/// <summary>Whether there is news: the server's version against the one last read on this machine.</summary>
public interface IBlogService
{
    /// <summary>0 until the version is known. A machine that never read any has 1.</summary>
    int UnreadNewsCount { get; }

    Task UpdateBlogAsync();

    /// <summary>Marks all as read.</summary>
    Task ReadNewsAsync();
}

sealed class BlogService(ISaveService saved) : GameService, IBlogService
{
    int? currentVersion;
    readonly BackgroundTask refresh = new();

    public int UnreadNewsCount { get; private set; }

    /// <summary>One at a time, and nobody waits for it.</summary>
    public void RefreshInBackground() => refresh.StartUnlessRunning(UpdateBlogAsync);

    public async Task UpdateBlogAsync()
    {
        if (Loop.IsQuitting) return;
        var answer = await Get<RestClient>().GetAsync(Get<IServerEnvironmentService>().BlogVersionCheckUrl);
        if (Loop.IsQuitting) return;

        if (!answer.IsSuccess)
            Log.Warning<BlogService>($"The news version is unknown: {answer}");
        else if (!int.TryParse(answer.Text, CultureInfo.InvariantCulture, out var version))
            Log.Error<BlogService>($"Could not parse current blog version: {answer.Text}");
        else
            Count(version);
    }

    public async Task ReadNewsAsync()
    {
        if (currentVersion is { } version)
        {
            saved.Set(SaveKeys.LastBlogVersion, version);
            saved.Save();
        }

        await UpdateBlogAsync();
    }

    void Count(int version)
    {
        currentVersion = version;
        var lastRead = saved.Get(SaveKeys.LastBlogVersion);
        UnreadNewsCount = lastRead == 0 ? 1 : (int)Math.Clamp((long)version - lastRead, 0, int.MaxValue);
        Events.SendEvent(new BlogVersionUpdatedEvent());
    }
}
