using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

/// <summary>The player has left the choice of regions, with another one or with the same.</summary>
public readonly record struct LeaderboardRegionUpdatedEvent : IGameEvent;

/// <summary>The parts of the world that have boards of their own. The choice is kept on this machine.</summary>
static class LeaderboardRegions
{
    public const CountryRegion DefaultLeaderboardRegion = CountryRegion.INT;

    /// <summary>The default one first.</summary>
    public static readonly IReadOnlyList<CountryRegion> All = Enum.GetValues<CountryRegion>();

    /// <summary>Letter case doesn't matter, and an unknown id stands for the default.</summary>
    public static CountryRegion Selected(ISaveService saved) => All.FirstOrDefault(
        region => saved.Get(SaveKeys.LeaderboardRegion).Equals($"{region}", StringComparison.OrdinalIgnoreCase),
        DefaultLeaderboardRegion);

    /// <summary>The id for requests; empty for the whole world.</summary>
    public static string GetLeaderboardRegion(ISaveService saved) =>
        Selected(saved) is var region and not DefaultLeaderboardRegion ? $"{region}" : "";

    public static LocalizerParams NameOf(CountryRegion region) =>
        LocalizerParams.CreateText($"leaderboard.region.{region}");
}

/// <summary>Names the chosen region, and lets the player choose another one for all boards.</summary>
sealed class LeaderboardRegionSelector : Button
{
    readonly Localizer name = new() { MaxLines = 1 };

    public LeaderboardRegionSelector()
    {
        Icon = "globe";
        Label = name;
        ActionAsync = ShowRegionSelectionDialogAsync;
    }

    protected override void OnEnabled() => ShowRegion();

    void ShowRegion() => name.Shows = LeaderboardRegions.NameOf(LeaderboardRegions.Selected(Get<ISaveService>()));

    async Task ShowRegionSelectionDialogAsync()
    {
        var saved = Get<ISaveService>();
        var selected = LeaderboardRegions.Selected(saved);
        var entries = LeaderboardRegions.All.Select(region =>
            new SelectionData($"{region}", "", LeaderboardRegions.NameOf(region), region == selected));
        var choice = await SelectionDialog.ShowSelectionAsync(
            Get<IUiStackingService>(), [.. entries], LocalizerParams.CreateText("leaderboard.chooseRegion"));
        if (choice != "" && choice != $"{selected}")
        {
            saved.Set(SaveKeys.LeaderboardRegion, choice);
            saved.Save();
        }
        ShowRegion();
        Stage.Events.SendEvent(new LeaderboardRegionUpdatedEvent());
    }
}
