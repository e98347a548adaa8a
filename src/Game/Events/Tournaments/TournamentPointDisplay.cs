using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>The tournament points that come with a reward. It is hidden while there are none to earn.</summary>
public sealed class TournamentPointDisplay : UiNode
{
    readonly ItemDisplay display;

    public TournamentPointDisplay(float size = 96) => display = Add(new ItemDisplay(size: size) { Active = false });

    /// <param name="key">A text with the amount in it; by default it is shown as a gain.</param>
    public void TryAddTournamentPoints(long basePointReward, string? key = null)
    {
        var tournament = Get<IPlayerTournamentService>();
        display.Active = false;
        if (!tournament.TryGetActiveTournamentPointDefinition(out var points)) return;
        var amount = tournament.GetBuffedPointReward(basePointReward);
        if (amount > 0)
            display.Setup(
                points.Icon, key is null ? SignedAmount.Of(amount) : LocalizerParams.CreateText(key, amount),
                LocalizerParams.CreateText(points.TitleKey), LocalizerParams.CreateText(points.DescriptionKey));
    }
}
