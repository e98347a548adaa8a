using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>A pool that refills with time.</summary>
public sealed record EnergyType : IRecord<EnergyType>
{
    public Id<EnergyType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Seconds.</summary>
    public int RegenerationInterval { get; init; }

    public int RegenerationValue { get; init; } = 1;
    public int RegenerationMaxAmount { get; init; }

    /// <summary>The item that turns into energy as soon as it is held.</summary>
    public Id<ResourceType>? ResourceItemId { get; init; }

    public string Icon { get => field ?? Name; init; }
}
