/*
 * Opens the matching dialog when a guild place is tapped. The base system requires an entity with
 * both the tap input and the place's tag; its update then asks IsOpen and starts OpenAsync in the
 * background, unless an earlier one still runs. Each subclass supplies the tag and what to open,
 * and the lighthouse and the statue also have their own rule for when they are open.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Guilds.Bank;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Guilds.Buildings;

/// <summary>Opens something when a place of the guild is tapped, and ignores taps until that has ended.</summary>
abstract class GuildPlaceTapSystem<TTag> : GameSystem where TTag : struct
{
    protected const TidewoodFlag Busy =
        TidewoodFlag.PlacementMode | TidewoodFlag.EditMode | TidewoodFlag.BuildingSelectedMode;

    readonly BackgroundTask opening = new();

    protected IGuildService Guilds => Get<IGuildService>();

    protected TidewoodFlag Flags => Get<ITidewoodGlobalsService>().ActiveFlags;

    /// <summary>Most places are for members at home.</summary>
    protected virtual bool IsOpen => Guilds.IsPlayerInGuild && Flags.IsNotSet(Busy | TidewoodFlag.Visiting);

    protected abstract Task OpenAsync();

    protected override void OnCreated() => Require(World.With<InteractableInput>().With<TTag>());

    protected override void Update(float delta)
    {
        if (IsOpen) opening.StartUnlessRunning(OpenAsync);
    }
}

sealed class GuildLighthouseBuildingTapSystem : GuildPlaceTapSystem<GuildLighthouseTag>
{
    /// <summary>
    /// The &amp;&amp; binds more tightly than the ||: it is open when no flag is set, or when a
    /// building is selected and the player is not placing, editing or visiting. Membership isn't
    /// asked for, so a player without a guild gets in too.
    /// </summary>
    protected override bool IsOpen => Flags == TidewoodFlag.None || Flags.HasFlag(TidewoodFlag.BuildingSelectedMode)
        && Flags.IsNotSet(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode | TidewoodFlag.Visiting);

    protected override Task OpenAsync() => Guilds.OpenGuildDialogAsync(GuildDialogTabType.Automatic);
}

sealed class GuildLogBuildingTapSystem : GuildPlaceTapSystem<GuildMessageBoardBuildingTag>
{
    protected override async Task OpenAsync()
    {
        await Guilds.GetGuildInfoAsync();
        // Asked again, because the player may turn out to have left the guild once the fresh
        // information is there.
        if (Guilds.IsPlayerInGuild) await Get<IUiStackingService>().AskAsync(Guilds.GuildLogDialogViewAsset());
    }
}

sealed class GuildProjectBuildingTapSystem : GuildPlaceTapSystem<GuildProjectBuildingTag>
{
    protected override Task OpenAsync() => Get<GuildProjectDialogs>().OpenAsync(Get<IInputService>().PointerPosition);
}

sealed class GuildBankBuildingTapSystem : GuildPlaceTapSystem<GuildBankBuildingTag>
{
    protected override Task OpenAsync() => Get<IUiStackingService>().AskAsync(new GuildBankDialog());
}

/// <summary>On a visited island the statue tells of the host's league.</summary>
sealed class LeagueStatueTapSystem : GuildPlaceTapSystem<LeagueStatueTag>
{
    /// <summary>
    /// Leaves out the Visiting flag, so the statue also works on a visited island, but only for
    /// players with a guild of their own.
    /// </summary>
    protected override bool IsOpen => Guilds.IsPlayerInGuild && Flags.IsNotSet(Busy);

    protected override async Task OpenAsync()
    {
        // Without a league the tap does nothing, and as the task ends at once, the next tap is
        // tried anew.
        if (Guilds.LeagueStatueLevel is not { } league) return;

        await using var dialog = Get<IUiStackingService>().Open(Guilds.GuildLeaguesDialogViewAsset());
        dialog.Instance.UpdateLeagueDisplay(league, Guilds.GuildSubLeagueAmount);
        // Keeps the dialog open, and further taps ignored, until the player is done; only then is
        // it disposed.
        await dialog.Instance.Ended;
    }
}
