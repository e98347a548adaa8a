/*
 * Shows one zone of an egg hunt as a card with its island, the eggs left and a hint button, or a
 * remark where no eggs are left. The dialog supplies the row, and a fully watched video is
 * reported back through the row's callback.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.EggHunt;

readonly record struct EggHuntCellViewData(
    string IslandIcon, int AvailableEggs, int MaxEggs, Action OnHintButtonPressedCallback);

/// <summary>A zone with the eggs that lie there. A video shows the way to one.</summary>
sealed class EggHuntCellView : ListCell<EggHuntCellViewData>
{
    public const float Tallness = 351;

    readonly IconView island = new(size: 120);
    readonly Localizer available = new() { Style = TextStyles.Number, MaxLines = 1 };
    readonly VideoAdvertisementButton hint = new(AdvertisementPlacement.EggHuntHint);
    readonly Localizer hintDisabled = new("eggs.noneHere") { Style = TextStyles.Soft, AlignY = Align.Center };

    public EggHuntCellView()
    {
        (Width, Height) = (288, Tallness);
        hint.SetButtonLoca(LocalizerParams.CreateText("eggs.hint"));
        var action = new UiNode { Height = 81, Children = [hint, hintDisabled] };
        Children = [new Card { Children = [new CardStage(island) { Height = 174 }, available, action] }];
    }

    /// <summary>
    /// The whole record would change with each new count or callback; the icon stays the same, so
    /// an updated zone is still recognized.
    /// </summary>
    protected override object IdentityOf(EggHuntCellViewData zone) => zone.IslandIcon;

    protected override void Fill(EggHuntCellViewData zone)
    {
        island.Icon = zone.IslandIcon;
        available.Shows = LocalizerParams.CreateText("eggs.left", zone.AvailableEggs, zone.MaxEggs);
        hint.Active = zone.AvailableEggs > 0;
        // The button and the remark share one node, so exactly one of them may be active.
        hintDisabled.Active = !hint.Active;
        // Set anew at each fill, so that a reused cell calls back for the zone it shows now. An
        // unwatched video gives no hint.
        hint.SetAsynchronousAdWatchedCallback(isWatched =>
        {
            if (isWatched) zone.OnHintButtonPressedCallback();
            return Task.CompletedTask;
        });
    }
}
