/*
 * Presents a treasure by picture, name, amount and description, all looked up in the design from
 * the ItemParam. OnCreated builds the whole frame once, then holds its buttons back through
 * LateReeling. OnEnabled decides whether the info button is shown. The keep button only completes
 * the view with its default answer; the dialog itself stores nothing.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>Shows a chest that came up with the catch.</summary>
public sealed class FishingTreasureCatchDialog(ItemParam treasure) : View<bool>
{
    readonly RandomResourceContainerInfoButton info = new() { MinWidth = 300 };

    /// <summary>The player is still clicking from the fight when it opens.</summary>
    public override bool ClosesOnBackgroundTap => false;

    public override void OnEscape() => Leave();

    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        // May be null for an item the design doesn't know. The title, the texts and the icon then
        // stay blank, but the dialog still opens and can be closed.
        var item = design.Items.Find(treasure.ToItemTransaction().Item);
        // This text is used twice: alone as the heading, and as a parameter inside the title.
        var name = item is null ? null : CreateText(design.NameKey(item), treasure.Amount);
        var keep = new Button
        {
            Icon = "bucket", Label = new Localizer("catch.keep"), Colors = Palette.Orange, MinWidth = 300,
            Action = CompleteWithDefault, Components = [Shortcut.MainButton()],
        };
        var frame = Add(new DialogFrame
        {
            Icon = "hook", Width = 840,
            Title = new Localizer { Shows = name is null ? null : CreateText("catch.treasure", name) },
            Children =
            [
                new Panel
                {
                    Style = Plates.Stage, Height = 330, Clips = true,
                    Children = [new SunRays(520) { Align = Align.Center }, new IconView(item?.Icon ?? "", 270)],
                },
                new Localizer { Shows = name, Style = TextStyles.Heading with { Size = 44 } },
                new Localizer
                {
                    Shows = item is null ? null : CreateText(design.DescriptionKey(item)), Style = TextStyles.Soft,
                },
                new Row { Gather = Align.Center, Spacing = 24, Children = [info, keep] },
            ],
        });
        // The frame has to exist by now, as its close button is among those held back. All three
        // go deaf together until half a second passes without a press, or after 1.5 seconds at the
        // latest. Unlike the dialog for a fish, there is no choice here that needs a longer guard.
        InBackground(() => this.IgnoreReelingAsync(LateReeling.LongestLook, info, keep, frame.CloseButton));
    }

    /// <summary>
    /// The button appears only if it accepts the item as a container that it can tell about. For
    /// other items keep stands alone in the row.
    /// </summary>
    protected override void OnEnabled() => info.Active = info.TrySetRandomResourceId(treasure.ToItemTransaction().Item);
}
