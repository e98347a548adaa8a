/*
 * Selects the design's picture resources by the inventory group of the resource each one points
 * to, and turns a part's description key and written placeholders into localizer parameters. The
 * single lookup filters by group first, then compares ids, so an id from another group gives null.
 */
using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Profile;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>The pictures and frames that a player can choose from.</summary>
static class ProfilePictureResourcesHolder
{
    public static IEnumerable<ProfilePictureResource> GetProfilePictureResources(
        this DesignData design, Id<InventoryGroupType> group) =>
        design.ProfilePictureResources.Where(part => design.Resources[part.Resource].InventoryGroup == group);

    public static ProfilePictureResource? GetProfilePictureResource(
        this DesignData design, Id<InventoryGroupType> group, int resourceId) =>
        design.GetProfilePictureResources(group).FirstOrDefault(part => part.Resource.Value == resourceId);

    /// <summary>How to get it.</summary>
    public static LocalizerParams GetUnlockRequirementsLocaParams(this ProfilePictureResource part) =>
        LocalizerParams.CreateText(part.DescriptionKey, [.. part.Placeholders.Select(Placeholder)]);

    /// <summary>
    /// A whole number becomes a number argument. Other text is split at spaces into a key and its
    /// own arguments, so "some.key 12" becomes the text some.key with the number 12. The recursion
    /// ends there, as a split word holds no space.
    /// </summary>
    static LocalizerParams Placeholder(string written)
    {
        if (long.TryParse(written, CultureInfo.InvariantCulture, out var number)) return number;
        var words = written.Split(' ');
        return LocalizerParams.CreateText(words[0], [.. words.Skip(1).Select(Placeholder)]);
    }
}
