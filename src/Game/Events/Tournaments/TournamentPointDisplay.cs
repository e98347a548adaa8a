using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Data.Displays;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>The tournament points that come with a reward. It is hidden while there are none to earn.</summary>
public sealed class TournamentPointDisplay(float size = 96) : UiNode
{
    /// <summary>The series that provides the points.</summary>
    public TournamentKind Kind { get; init; } = TournamentKind.Player;

    /// <summary>Switch it off for points that happiness doesn't change: those of guilds and of the cruise.</summary>
    public bool ApplyHappinessBuff { get; init; } = true;

    public bool HasTooltip { get; init; } = true;

    ItemDisplay Display => field ??= Add(new ItemDisplay(size: size) { Active = false, HasTooltip = HasTooltip });

    /// <param name="key">A text with the amount in it; by default it is shown as a gain.</param>
    public void TryAddTournamentPoints(long basePointReward, string? key = null)
    {
        var checker = new TournamentPointRewardActiveChecker(Stage.Tools, Kind);
        if (!checker.TryGetActiveTournamentPointDefinition(out var points))
        {
            Display.Active = false;
            return;
        }
        var amount = ApplyHappinessBuff
            ? Get<IPlayerTournamentService>().GetBuffedPointReward(basePointReward)
            : basePointReward;
        ShowTournamentPoints(amount, key, points.TitleKey, points.DescriptionKey);
    }

    public void ShowTournamentPoints(long amount, string? key, string tooltipTitleKey, string tooltipDescriptionKey)
    {
        Display.Active = amount > 0;
        if (amount > 0)
            Display.Setup(
                Stage.Tools.TournamentOf(Kind).Tournament.PointsDefinition.Icon,
                key is null ? SignedAmount.Of(amount) : CreateText(key, amount),
                CreateText(tooltipTitleKey), CreateText(tooltipDescriptionKey));
    }
}
