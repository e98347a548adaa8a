using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Game.Data.Containers;

/// <summary>
/// Chests. They are items of one inventory group, and the server decides what is in them. All but those that are
/// claimed manually open by themselves as soon as the player has them.
/// </summary>
public interface IRandomResourceContainerService
{
    /// <summary>Off while a dialog hands out chests itself. Switching it on opens nothing.</summary>
    void SetRandomResourceContainerResourceChangesListener(bool shouldListen);

    bool TryGetRandomResourceRewardContainerForResource(
        InventoryItemData item, [NotNullWhen(true)] out RandomResourceContainerType? container);

    /// <summary>Opens what opens by itself, one after the other. Ends at once if that is under way already.</summary>
    Task CheckForAvailableRandomResourceContainerDrawsAsync();

    Task DrawFromRandomResourceContainerWithPelletDropsAsync(InventoryItemData item);

    /// <summary>For callers that let the rewards fly themselves.</summary>
    Task DrawFromRandomResourceContainerWithoutPelletDropsAsync(InventoryItemData item);
}
