/*
 * Finds the tints of an emblem colour by its inventory id, and checks that the palette and the
 * colour group cover each other. The check goes from each tint to its resource, then from each
 * resource back to a tint through the same lookup that CustomizableEmblem uses.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Guilds;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>The palette of emblems.</summary>
static class EmblemColorPicker
{
    public static bool TryGetColorForId(
        this DesignData design, int inventoryId, [NotNullWhen(true)] out EmblemColorData? colorData)
    {
        // If two entries share an id, the first one wins.
        colorData = design.EmblemColors.FirstOrDefault(color => color.InventoryId.Value == inventoryId);
        return colorData is not null;
    }

    /// <summary>The palette and the resources of the colour group must match.</summary>
    public static void CheckForRemovedColors(DesignData design, ContentReport report)
    {
        foreach (var color in design.EmblemColors)
            report.If(design.Resources[color.InventoryId].InventoryGroup != GuildEmblems.Colors,
                color, nameof(color.InventoryId), "this is no emblem colour");
        foreach (var option in design.Resources.Where(resource => resource.InventoryGroup == GuildEmblems.Colors))
            report.If(!design.TryGetColorForId(option.Id.Value, out _),
                option, nameof(option.Name), "emblemColors.json has no tints for it");
    }
}
