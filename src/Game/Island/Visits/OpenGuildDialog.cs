using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>An emblem that opens the own guild's dialog, or the profile of the visited player's guild.</summary>
public sealed class OpenGuildDialog : HudButton
{
    public OpenGuildDialog() : base("", "visit.guild")
    {
        Add(new OwnGuildEmblemWithVisitSupport(75) { AlignY = Align.Start });
        ActionAsync = ExecuteAsync;
    }

    public bool IsOwnGuild { get; init; } = true;

    Task ExecuteAsync()
    {
        if (IsOwnGuild) return Get<IGuildService>().OpenGuildDialogAsync(GuildDialogTabType.Info);
        return Get<IVisitOtherPlayerService>().OtherPlayerGuildParam is { } member
            ? new ProfileDialogOpener(Stage, openGuildProfile: true).ShowProfileAsync(member.GuildId)
            : Task.CompletedTask;
    }
}

/// <summary>The emblem of the own guild, or on a visit that of the host's. Without a guild, the default.</summary>
public sealed class OwnGuildEmblemWithVisitSupport(float size) : CustomizableEmblem(size)
{
    protected override void OnEnabled()
    {
        Listen<OtherPlayerDataUpdatedEvent>(_ => Show());
        Listen<ReturnToOwnArchipelagoEvent>(_ => Show());
        Listen<GuildUpdatedEvent>(_ => Show());
        Show();
    }

    void Show() => Setup(Get<IVisitOtherPlayerService>().Visited is { } island
        ? island.GuildMember?.GuildVisualParam
        : Get<IGuildService>().CurrentGuild?.GuildVisualParam);
}
