/*
 * Stacks what the player sees when an island opens: its icon in front of sun rays, a line saying
 * that it is open, and its name; IslandUnlockAnimation adds, scales, fades and destroys it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>The emblem and the name of an island that has just opened.</summary>
sealed class IslandBanner(BuildingGroundType ground) : Column
{
    protected override void OnCreated()
    {
        AlignX = Align.Center;
        AlignY = Align.Start;
        Margin = new(0, 135, 0, 0);
        // The node takes up only 210 of height although the rays measure 420: the margin of -105
        // above and below gives 210 + 2 × 105 = 420, so the texts stay close to the icon.
        Add(new UiNode
        {
            Height = 210,
            Children =
            [
                new SunRays(420) { Align = Align.Center, Margin = new(0, -105) },
                new IconView(ground.Icon, 180) { Align = Align.Center },
            ],
        });
        Add(new Localizer("locks.opened") { Style = TextStyles.On(Palette.Ink, 39) });
        Add(new Localizer(Get<IBalancingDataService>().Current.NameKey(ground))
        {
            Style = TextStyles.On(Palette.Orange, 96) with { Shadow = 6 },
        });
    }
}
