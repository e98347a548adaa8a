using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Fishing;

public sealed record FishingLureType : IRecord<FishingLureType>
{
    public Id<FishingLureType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>The item that a catch takes.</summary>
    public Id<ResourceType> LureId { get; init; }

    /// <summary>Its place in the weights of a container; 0 = no lure.</summary>
    public int IndexSlot { get; init; }

    public Id<BuffType>? BuffId { get; init; }

    /// <summary>With it, the lure is counted in this pool instead of the inventory.</summary>
    public Id<EnergyType>? EnergyId { get; init; }

    public LureSelectionDialogOptions LureSelectionDialog { get; init; }
}

/// <summary>How the lure selection offers more of a lure.</summary>
public enum LureSelectionDialogOptions { None, AddOneWithAd, GoToDeals }
