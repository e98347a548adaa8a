/*
 * Draws one place on a research shelf and reports a press on it. SetData can be called repeatedly
 * on the same view: it stores the slot, restyles the nodes made in the constructor and animates
 * the selection. Once enabled, the view also listens for upgrades and flashes if its own research
 * was bought.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>A book on its shelf. The selected one is pulled out, and lit in its colour.</summary>
sealed class ResearchBookView : PressArea
{
    static readonly Vector3 PulledOut = new(0, -15, 0);

    readonly Panel highlight = new() { BlocksPointer = false, Opacity = 0, Margin = new(3, 0, 3, 9) };
    readonly IconView book = new(size: 168), icon = new(size: 78) { Margin = new(12, 0, 0, 21) };
    readonly IconView padlock = new("lock", 48) { AlignX = Align.End, AlignY = Align.Start, Margin = 12 };
    readonly Localizer amount = new();
    readonly Panel amountPlate;
    readonly UiNode cover;
    ResearchBookData? data;

    public ResearchBookView(Action<ResearchBookData> onBookPressed)
    {
        (Width, Height) = (204, 192);
        Sound = "select";
        // Reads data at the press, so the view reports the slot that SetData gave it last.
        Action = () => onBookPressed(data!);
        // Book and icon share a node so that tint, movement and flash take both, while padlock and
        // amount stay put.
        cover = new() { Children = [book, icon] };
        amountPlate = new()
        {
            Height = 42, MinWidth = 84, Padding = new(12, 0), AlignX = Align.End, AlignY = Align.End,
            BlocksPointer = false, Children = [amount],
        };
        Children = [highlight, cover, padlock, amountPlate];
    }

    public ResearchType? Research => data?.Research;

    public void SetData(ResearchBookData slot, bool isSelected)
    {
        data = slot;
        Active = slot.Research is not null;
        // An empty place is switched off above, so whatever an earlier slot left in the nodes
        // isn't seen.
        if (slot.Research is not { } research) return;
        book.Icon = research.Book;
        icon.Icon = research.Icon;
        cover.Tint = slot.IsShelfLocked ? Tint.Grey : Tint.None;
        padlock.Active = slot.IsShelfLocked;
        var color = ResearchDialogHelper.ColorOr(research.DetailsPanel.BookHighlightColor, Palette.Glow);
        highlight.Style = Plates.ChosenCard with { Colors = color, Shadow = 0 };

        // With 3 of 3 bought the plate turns green; with 2 of 3 it keeps the plain pill.
        var isMaxed = slot.CurrentResearchAmount == slot.MaxResearchAmount;
        amountPlate.Active = !slot.IsShelfLocked;
        amountPlate.Style = isMaxed ? Plates.Pill with { Colors = Palette.Green } : Plates.Pill;
        amount.Style = isMaxed ? TextStyles.On(Palette.Green, 26) : TextStyles.Body;
        amount.Shows = CreateText("displays.progress", slot.CurrentResearchAmount, slot.MaxResearchAmount);

        Tween.Fade(highlight, isSelected ? 1 : 0, .15f);
        Tween.Move(cover, isSelected ? PulledOut : Vector3.Zero, .25f, Ease.OutBack);
    }

    protected override void OnEnabled() => Listen<ResearchUpgradedEvent>(upgraded =>
    {
        // Checked when the event comes, against the slot of that moment; an empty place has no id
        // and never matches.
        if (upgraded.ResearchId != Research?.Id) return;
        Tween.PunchScale(cover, new(.25f), .5f);
        Tween.Value(this, .8f, 0, .5f, flash => cover.FlashAmount = flash);
    });
}
