/*
 * Draws a rune in one of two forms: the large one with a stone plate, the glowing sign and a pill
 * for the bonus, the small one with just the icon of the item that the rune costs. Setup runs
 * UpdateInfo for the picture and SetEffect for the pill, and both look the rune up in the current
 * design data. The outline belongs to neither form, and the caller sets it after Setup.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Runes;

public enum RuneBackgroundType { ShrineRune = 0, IconRune = 1 }

public enum RuneAnimationState
{
    None = 0, RuneExpired = 1, RuneActivated = 2, RuneSelected = 3, RuneWasAlreadyActive = 4,
}

/// <summary>A rune: large, with its glowing sign and its bonus, or just its item's icon.</summary>
sealed class RuneViewHandler : UiNode
{
    static readonly PlateStyle Stone = new(Palette.Slate, 66) { Edge = 9, Shine = .15f };

    readonly Panel outline = new() { Style = Plates.ChosenCard, BlocksPointer = false, Active = false };
    readonly Panel background = new() { Style = Stone, BlocksPointer = false, Active = false };
    readonly IconView item;
    readonly RuneIcon sign;
    readonly Localizer bonus = new();
    readonly Caption effect;
    readonly Panel effectContainer;

    public RuneViewHandler(float size)
    {
        (Width, Height) = (size, size);
        Align = Align.Center;
        background.Margin = new(size * .1f, 0, size * .1f, size * .08f);
        item = new(size: size * .86f);
        sign = new(size) { Margin = new(0, 0, 0, size * .18f), Active = false };
        effect = new() { IconSize = 42, Label = bonus };
        effectContainer = new()
        {
            Style = Plates.Pill, Height = 54, Padding = new(18, 0), TextStyle = TextStyles.Number, Active = false,
            AlignX = Align.Center, AlignY = Align.End, BlocksPointer = false, Children = [effect],
        };
        Children = [outline, background, item, sign, effectContainer];
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    public void Setup(Id<RuneType> id, RuneBackgroundType type, RuneAnimationState state)
    {
        UpdateInfo(id, type, state);
        SetEffect(id, type);
    }

    public void UpdateInfo(Id<RuneType> id, RuneBackgroundType type, RuneAnimationState state)
    {
        // An unknown id leaves the picture as it was.
        if (!Design.Runes.TryGet(id, out var rune)) return;
        var isLarge = type == RuneBackgroundType.ShrineRune;
        // Each update clears the outline, so a view that is used again for another rune doesn't
        // keep it.
        outline.Active = false;
        background.Active = sign.Active = isLarge;
        item.Icon = isLarge ? "" : Design.Items.Find(rune.Cost.Item)?.Icon ?? "";
        // The small form has no light, so the animation state counts for the large one alone.
        if (!isLarge) return;
        sign.Show(rune);
        // Two states light the sign. The others, RuneSelected among them, put the light out, so a
        // rune on offer stays dark.
        if (state == RuneAnimationState.RuneActivated) sign.RuneAnimations.PlayEntryLoopAnimation();
        else if (state == RuneAnimationState.RuneWasAlreadyActive) sign.RuneAnimations.PlayLoopAnimation();
        else sign.RuneAnimations.PlayExitAnimation();
    }

    public void SetEffect(Id<RuneType> id, RuneBackgroundType type)
    {
        effectContainer.Active = type == RuneBackgroundType.ShrineRune;
        // The pill is switched before the lookup, so it hides for the small form whatever the id
        // is.
        if (!effectContainer.Active || !Design.Runes.TryGet(id, out var rune)) return;
        effect.Icon = rune.EffectIcon;
        // Names the first buff only: of [a, b] the pill shows a.
        if (rune.BuffId is [var buff, ..]) bonus.Shows = BuffVisualsHelper.GetLocalizerParamsForBuff(Design, buff);
    }

    public void OutlineSetActive(bool isActive) => outline.Active = isActive;
}
