/*
 * Combines a button with a panel that it folds and unfolds, and the panel holds a second start
 * button. SetProductionData stores the number of idle buildings and SetCosts multiplies by it, so
 * they have to run in that order. Whether the offer is open is kept in panel.Active alone. Opening
 * also registers a handler for the back key, which Close gives up, and both report through Toggled
 * so that the menu can decide again which button the key presses.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>A button that unfolds the offer to start the recipe in all idle buildings of the kind.</summary>
sealed class ProductionProduceAllContextMenu : UiNode, IBackHandler, IReusedNode
{
    const float PanelWidth = 420, PlainHeight = 126, WarningHeight = 78;

    /// <summary>The offer lies above the recipe's panel and its title, so that the costs stay in sight.</summary>
    const float Lift = 306;

    readonly ItemIcon warningIcon = new(size: 54);
    readonly Row premiumWarning;
    readonly StartWorkButton start = new();
    readonly Panel panel;
    /// <summary>
    /// Held only while the panel is open, and null otherwise.
    /// </summary>
    IDisposable? backKey;
    int buildings;

    public ProductionProduceAllContextMenu()
    {
        premiumWarning = new()
        {
            Height = WarningHeight, Spacing = 12,
            Children = [warningIcon, new Localizer("production.premiumWarning") { Grow = 1, MaxLines = 2 }],
        };
        panel = new()
        {
            Style = Plates.Dialog, Width = PanelWidth, Padding = 24, Align = Align.End, Position = new(0, -Lift, 0),
            Active = false, Children = [new Column { Children = [premiumWarning, start] }],
        };
        Width = 123;
        Height = 78;
        Children =
        [
            new Button
            {
                Label = new Localizer("production.all") { MaxLines = 1 }, Padding = new(12, 6, 12, 12),
                Action = HandleOpenProduceAllOpenClicked,
                Components = [new UiElementRegisterer(UiElementType.ProduceAllButton)],
            },
            panel,
        ];
        start.Add(StartKey);
    }

    public bool IsUnfolded => panel.Active;

    public Action? Toggled { get; set; }

    /// <summary>
    /// The menu leaves this shortcut on while the panel is folded, so it depends on MustBeSeen not
    /// to press the hidden button.
    /// </summary>
    public Shortcut StartKey { get; } = new(BuildingInput.StartWork) { MustBeSeen = true };

    /// <summary>Whoever opens it with a double click doesn't mean to close it.</summary>
    object? IReusedNode.Entry => panel.Active;

    public Func<Task> StartAsync { set => start.ActionAsync = value; }

    public void SetProductionData(ProductionItemViewData row)
    {
        buildings = row.IdleBuildingCount;
        start.Text = LocalizerParams.CreateText("production.produceAll", buildings);
        premiumWarning.Active = row.IsPremiumVariant;
        // Set to null for a regular recipe, so that the item of an earlier one doesn't stay.
        warningIcon.Item = row.IsPremiumVariant ? row.Recipe.MainCostItem : null;
        // 126 without the warning, 126 + 78 = 204 with it.
        panel.Height = PlainHeight + (row.IsPremiumVariant ? WarningHeight : 0);
    }

    /// <param name="costs">Of one building.</param>
    public void SetCosts(IEnumerable<ItemTransaction> costs) =>
        start.FurtherCosts = [.. costs.Select(cost => cost with { Amount = cost.Amount * buildings })];

    /// <summary>
    /// May be called when the panel is already folded: there is no handler to dispose of then, but
    /// Toggled is still invoked.
    /// </summary>
    public void Close()
    {
        panel.Active = false;
        backKey?.Dispose();
        backKey = null;
        Toggled?.Invoke();
    }

    /// <summary>The first press folds the offer, the next one leaves the building.</summary>
    public void OnBack() => Close();

    /// <summary>
    /// Otherwise the back handler would stay registered for an offer that is no longer on show.
    /// </summary>
    protected override void OnDisabled() => Close();

    void HandleOpenProduceAllOpenClicked()
    {
        // Read before Close, which folds the panel in any case. A press on an open panel therefore
        // ends after closing it, while a press on a folded one invokes Toggled twice, first from
        // Close and again once the panel is open.
        var opens = !panel.Active;
        Close();
        if (!opens) return;
        panel.Active = true;
        backKey = Get<IAppNavigationService>().AddHandler(this);
        Toggled?.Invoke();
    }
}
