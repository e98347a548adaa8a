using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>The profile of a player or of a guild.</summary>
public interface IProfileDialog
{
    /// <summary>Shows another one in the open dialog. Ends when the dialog closes.</summary>
    Task ShowProfileAsync(long id);
}

/// <summary>Opens a profile from a list, a chat or a button.</summary>
/// <param name="openGuildProfile">The ids are those of guilds, not of players.</param>
public sealed class ProfileDialogOpener(Stage stage, bool openGuildProfile = false)
{
    /// <summary>What led to a player's profile, if that shall be tracked.</summary>
    public string? EntryPoint { get; init; }

    /// <summary>The own guild has its dialog instead of a profile. Ends when the dialog closes.</summary>
    public async Task ShowProfileAsync(long id)
    {
        if (openGuildProfile)
        {
            var guilds = stage.Tools.Get<IGuildService>();
            if (guilds.CurrentGuild?.GuildId == id) await guilds.OpenGuildDialogAsync(GuildDialogTabType.Info);
            else await guilds.OpenGuildProfileAsync(id);
            return;
        }
        var dialog = new PlayerProfileDialog { EntryPoint = EntryPoint };
        await using var view = stage.Tools.Get<IUiStackingService>().Open(dialog);
        await stage.Tools.Get<IPlayerRequests>().TryAsync(dialog.ShowProfileAsync(id));
    }
}

/// <summary>Opens a player's profile. It has no look of its own: put a picture or a row into it.</summary>
public class PlayerProfileDialogButton : PressArea
{
    long playerId;

    public PlayerProfileDialogButton() => ActionAsync = OpenAsync;

    /// <summary>Until <see cref="SetPlayerId"/> names somebody else.</summary>
    public bool UseOwnPlayerId { get; set; } = true;

    public string? EntryPoint { get; init; }

    public void SetPlayerId(long id)
    {
        playerId = id;
        UseOwnPlayerId = false;
    }

    Task OpenAsync()
    {
        if (UseOwnPlayerId) playerId = Get<IPlayerService>().PlayerId.Current;
        if (playerId > 0) return new ProfileDialogOpener(Stage) { EntryPoint = EntryPoint }.ShowProfileAsync(playerId);
        Log.Error<PlayerProfileDialogButton>("No playerId was set when button was clicked");
        return Task.CompletedTask;
    }
}
