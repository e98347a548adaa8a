/*
 * Shows the guild's tournament booster as an icon beside a percentage. Enabling the panel picks
 * the booster from the design data and watches how much of it the guild holds, while its owner
 * decides through UpdateVisibility when the panel is active.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>By how much the guild's projects have raised its points in the running tournament.</summary>
sealed class GuildProjectBoostDisplay : Panel
{
    readonly ItemIcon icon = new(size: 51) { InventoryType = InventoryTypes.GuildInventory };
    readonly Localizer text = new() { MaxLines = 1 };

    public GuildProjectBoostDisplay()
    {
        Style = Plates.Pill;
        Height = 66;
        Padding = new(21, 0);
        Add(new Row { Spacing = 12, Gather = Align.Center, Children = [icon, text] });
    }

    /// <summary>
    /// Checked only when called, so the owner has to call it again after a tournament begins or
    /// ends.
    /// </summary>
    public void UpdateVisibility() => Active =
        new TournamentPointRewardActiveChecker(Stage.Tools, TournamentKind.Guild).IsTournamentPointRewardActive();

    protected override void OnEnabled()
    {
        var booster = Get<IBalancingDataService>().Current.Guild.TournamentBooster;
        icon.Item = booster;
        // The held amount serves as a signal only: the handler ignores it and asks the tournament
        // service for the factor.
        Watch(Get<IGuildInventoryService>().Held(booster), _ => text.Shows = CreateText(
            "projects.boost", CreatePercentage(Get<IGuildTournamentService>().GetTournamentPointsFactor(0))));
    }
}
