/*
 * Shows a speech bubble about one present inside a panel that starts inactive and holds nothing
 * but a click catcher. Each Show builds a new bubble, activates the panel and points the bubble at
 * the tapped cell. Hide only deactivates the panel, so the last bubble stays a child until the
 * next Show replaces it. A press on the button goes to the callback passed to Show, and the panel
 * neither hides itself nor sends anything at that point.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>Explains one present above or below its cell, and offers to give it. A tap beside it closes it.</summary>
sealed class NpcPresentContextPanel : UiNode
{
    readonly NpcType npc;
    SpeechBubble? bubble;

    public NpcPresentContextPanel(NpcType npc)
    {
        this.npc = npc;
        Active = false;
        Children = [new ClickCatcher(Hide)];
    }

    /// <param name="cell">In window pixels.</param>
    public void Show(NpcPresentType present, Rect cell, Action<NpcPresentType> selected)
    {
        // Hide leaves the old bubble in place, so without this the bubbles would pile up as
        // children.
        bubble?.Destroy();
        var explanation = new TooltipNpcPresent(present.Points, LocalizerParams.CreateText(present.NameKey()),
            LocalizerParams.CreateText(present.DescriptionKey()), present.Icon);
        var name = LocalizerParams.CreateText(npc.FirstNameLocalizationKey);
        var isWanted = present.IsWantedBy(npc.Id);
        if (!isWanted) explanation.Tint = Tint.Grey;
        var notWanted = new Localizer
        {
            Active = !isWanted, Shows = LocalizerParams.CreateText("friendship.notWanted", name),
        };
        // Grey, but still offered: the server has the last word on what a resident accepts.
        var give = new Button
        {
            Label = new Localizer("friendship.give"), Colors = Palette.Green, MinWidth = 300, AlignX = Align.Center,
            Action = () => selected(present), IsAvailable = isWanted, Refused = () => selected(present),
            Components = [Shortcut.MainButton()],
        };
        bubble = Add(new SpeechBubble
        {
            MaxWidth = 720, BlocksPointer = true,
            Children = [new Column { Spacing = 15, Children = [explanation, notWanted, give] }],
        });
        Active = true;
        // In a window 1000 high, a cell centred at 300 gets its bubble below and one centred at
        // 700 gets it above, which points the bubble at the roomier side.
        bubble.PointAt(cell, prefersBelow: cell.Center.Y < Get<UiRoot>().WindowBounds.Center.Y);
        Tween.Scale(bubble, 1, .2f, Ease.OutBack, from: .8f);
    }

    public void Hide() => Active = false;
}
