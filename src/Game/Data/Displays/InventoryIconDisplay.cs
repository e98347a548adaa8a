/*
 * Shows a resource's icon and remembers the resource, so that Explain can build the tooltip from
 * whatever is shown when it is asked for.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>The icon of a resource alone. Its tooltip, if it has one, gives name and description.</summary>
public sealed class InventoryIconDisplay : IconView
{
    readonly TooltipController tooltip;
    ResourceType? shown;

    /// <summary>
    /// The tooltip starts switched off, and HasTooltip only flips it, so the controller has to
    /// exist before an initializer runs.
    /// </summary>
    public InventoryIconDisplay(float size = 72) : base("", size) =>
        tooltip = Add(new TooltipController(Explain), isOn: false);

    public bool HasTooltip { init => tooltip.IsOn = value; }

    public void ShowIcon(ResourceType resource)
    {
        shown = resource;
        Icon = resource.Icon;
    }

    public void ClearIcon()
    {
        shown = null;
        Icon = "";
    }

    /// <summary>
    /// Null after ClearIcon or before the first ShowIcon: there is nothing to explain.
    /// </summary>
    TooltipTitled? Explain() => shown is null
        ? null
        : new(LocalizerParams.CreateText(shown.NameKey()), LocalizerParams.CreateText(shown.DescriptionKey()));
}
