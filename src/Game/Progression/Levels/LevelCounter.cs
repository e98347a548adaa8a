/*
 * Lays the level's disc over the left end of a pill that holds the experience bar. The bar follows
 * the progress by itself; this class arranges the two, opens the level dialog, and makes the disc
 * a target for experience pellets while enabled.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>The player's level and the way to the next one. Pressed, it shows what that will bring.</summary>
sealed class LevelCounter : UiNode
{
    readonly Localizer level = new() { Style = TextStyles.On(Palette.Blue, 54) };
    readonly Button disc;

    public LevelCounter()
    {
        (Width, Height) = (375, 111);
        Children =
        [
            new Panel
            {
                // The pill starts at 54, about the middle of the 111 wide disc. Its padding of 63
                // brings the bar to 117, just clear of the disc; change these together.
                Style = Plates.Pill, Height = 63, AlignY = Align.Center,
                Margin = new(54, 0, 0, 0), Padding = new(63, 0, 18, 0), Children = [new ExperienceBar()],
            },
            disc = new Button
            {
                Width = 111, Height = 111, Padding = new(0, 0, 0, 6), AlignX = Align.Start, Children = [level],
                ActionAsync = () => Get<IUiStackingService>().AskAsync(new LevelDialog()),
            },
        ];
    }

    protected override void OnEnabled()
    {
        Watch(Get<IPlayerService>().Level, reached => level.Shows = reached);
        // Read at each enabling, so the target goes on matching this item until the counter is
        // enabled again.
        var experience = Get<IBalancingDataService>().Current.Constants.Experience;
        UntilOff(Get<IRewardPelletService>().AddTarget(disc, item => item == experience));
    }
}
