/*
 * Shows the running runes as pills in the bar of bonuses. The pills are made once, for a fixed
 * number of slots, and UpdateActiveBuffElementCount hands the runes out to them and switches off
 * the rest. A change of the active runes is passed on through RaiseActiveBuffsUpdated.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Runes;

/// <summary>The running runes in the bar of bonuses.</summary>
sealed class HudRuneBuffHandler : AHudBuffSourceHandler
{
    readonly HudRune[] runes;

    public HudRuneBuffHandler(int slots) =>
        Children = runes = [.. Enumerable.Range(0, slots).Select(_ => new HudRune { Active = false })];

    public override int UpdateActiveBuffElementCount()
    {
        var running = Get<IShrineService>().GetActiveRunes();
        // With 3 slots and 2 running runes, the third pill is switched off. With 4 runes, the one
        // that ends last gets no pill, as the service lists the soonest first, but the result
        // still counts it.
        for (var i = 0; i < runes.Length; i++)
        {
            runes[i].Active = i < running.Count;
            if (i < running.Count) runes[i].Setup(running[i]);
        }
        return running.Count;
    }

    protected override void OnEnabled() => Listen<ShrineActiveRunesUpdatedEvent>(_ => RaiseActiveBuffsUpdated());
}

sealed class HudRune : Panel
{
    readonly RuneViewHandler runeView = new(AHudBuffSourceHandler.IconSize);
    /// <summary>
    /// Read by Explain when the tooltip is asked for, so a reused pill explains the rune it was
    /// last set up with.
    /// </summary>
    Id<RuneType> shown;

    public HudRune()
    {
        Style = Plates.Pill;
        Children = [runeView];
        Add(new TooltipController(Explain));
    }

    public void Setup(Id<RuneType> rune)
    {
        shown = rune;
        runeView.Setup(rune, RuneBackgroundType.IconRune, RuneAnimationState.None);
    }

    TooltipTitleDescTimer Explain()
    {
        var rune = Get<IBalancingDataService>().Current.Runes[shown];
        // Looked up at each call and not stored in Setup, so a changed end time is picked up; it
        // is -1 once the rune no longer runs.
        var end = Get<IShrineService>().GetActiveRuneEndTime(shown);
        return new(end, CreateText(rune.NameKey()), CreateText(rune.DescriptionKey()));
    }
}
