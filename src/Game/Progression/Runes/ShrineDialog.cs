/*
 * Shows the shrine's slots above a list of placeable runes, and asks for confirmation before one
 * is placed. Both rune events lead to Refresh, which clears the choice, sets up the slots in the
 * background and fills the list without waiting for them. A tap in the list goes through
 * OnRuneSelected to the slots, and the waiting slot opens the confirmation. What runs and what can
 * be placed comes from the shrine service.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Runes;

/// <summary>The shrine's slots, and below them the runes that the player could place.</summary>
sealed class ShrineDialog : View<bool>
{
    readonly Row slotRow = new() { Spacing = 24 };
    readonly RecyclingList<RuneItemData, RuneItemCellView> runeItemScroller = new()
    {
        Direction = Axis.Horizontal, Spacing = 6, Padding = 18, Gather = Align.Center,
    };
    readonly Localizer noAvailableRunes = new("shrine.none") { Style = TextStyles.Soft, Margin = new(60, 0) };
    RuneSlot[] slots = [];
    Id<RuneType>? selectedRune;
    readonly Refresher activeRunes;

    /// <summary>
    /// Made here because a field initializer can't refer to an instance method.
    /// </summary>
    public ShrineDialog() => activeRunes = new(SetupActiveRunesAsync);

    IShrineService Shrine => Get<IShrineService>();

    protected override void OnCreated()
    {
        var count = Get<IBalancingDataService>().Current.Constants.RuneSlotLimit;
        slots = [.. Enumerable.Range(0, count).Select(_ => slotRow.Add(new RuneSlot()))];
        Add(new DialogFrame
        {
            Icon = "gate", Title = new Localizer("featureUnlocks.shrine"),
            Children =
            [
                slotRow,
                new Panel { Style = Plates.Tray, Height = 192, Children = [runeItemScroller, noAvailableRunes] },
            ],
        });
    }

    protected override void OnEnabled()
    {
        Refresh();
        Listen<ShrineAvailableRunesUpdatedEvent>(_ => Refresh());
        Listen<ShrineActiveRunesUpdatedEvent>(_ => Refresh());
    }

    void Refresh()
    {
        selectedRune = null;
        InBackground(activeRunes.RunAsync);
        SetupAvailableRunes();
    }

    /// <summary>A slot may wait for an animation.</summary>
    async Task SetupActiveRunesAsync()
    {
        var running = Shrine.GetActiveRunes();
        // The first free slot is selected. With two runes in three slots that is index 2; with
        // three it is 3, which matches no slot, and -1 does the same when no rune can be placed.
        var selected = Shrine.HasAvailableRunesInInventory() ? running.Count : -1;
        // Each slot is awaited, so expiring runes fade one after another.
        for (var i = 0; i < slots.Length; i++)
            await slots[i].SetupAsync(new(i == selected, i < running.Count ? running[i] : null));
        // The list can be used while the slots are still waiting, and SetupAsync drops a slot's
        // offer, so a choice made meanwhile is offered again.
        if (selectedRune is { } rune) OnRuneSelected(rune);
    }

    void SetupAvailableRunes()
    {
        noAvailableRunes.Active = !Shrine.TryGetAvailableRuneIds(out var runes);
        // The last callback reads selectedRune when it is called, so a later choice needs a
        // refresh of the cells but no new items.
        runeItemScroller.Items =
            [.. runes.Select(rune => new RuneItemData(rune, OnRuneSelected, id => id == selectedRune))];
        runeItemScroller.ScrollShare = 0;
    }

    void OnRuneSelected(Id<RuneType> rune)
    {
        selectedRune = rune;
        foreach (var slot in slots) slot.UpdateRune(rune);
        runeItemScroller.Refresh();
    }
}

/// <summary>Asks before a rune is used up. It stays open if the server refuses.</summary>
sealed class ActivateRuneConfirmationDialog(Id<RuneType> runeId) : View<bool>
{
    readonly RuneViewHandler runeView = new(192);

    public override bool HidesDialogsBehind => false;

    protected override void OnCreated()
    {
        var rune = Get<IBalancingDataService>().Current.Runes[runeId];
        Add(new DialogFrame
        {
            Icon = "sparkles", Title = new Localizer(rune.NameKey()), Width = 840,
            Children =
            [
                runeView,
                new Localizer(rune.DescriptionKey()) { Margin = new(30, 0) },
                new Button
                {
                    Colors = Palette.Green, AlignX = Align.Center, Label = new Localizer("shrine.confirm"),
                    ActionAsync = ConfirmAsync,
                },
            ],
        });
        runeView.Setup(runeId, RuneBackgroundType.IconRune, RuneAnimationState.None);
    }

    async Task ConfirmAsync()
    {
        // By the time this returns true, the service has taken over the new runes and sent its
        // event, so the shrine's dialog needs no word from here.
        if (await Get<IShrineService>().ActivateRuneAsync(runeId)) Complete(true);
    }
}
