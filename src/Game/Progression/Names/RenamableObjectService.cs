using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Names;

public sealed record RenamableNameChangedEvent(RenamableObjectType RenamableId, string NewName) : IGameEvent;

/// <summary>A game state has replaced all names.</summary>
public sealed record RenamableObjectsUpdatedEvent : IGameEvent;

/// <summary>The names that the player gave to things on the island, such as the dog.</summary>
public interface IRenamableObjectService
{
    /// <summary>Replaces every name. What the records leave out gets its default in the present language.</summary>
    void SetRenamables(IEnumerable<RenamableParam> records);

    void UpdateRenamable(RenamableObjectType renamableId, string renamableName);

    /// <summary>False for everything before the first game state.</summary>
    bool TryGetRenamableName(RenamableObjectType renamableId, [NotNullWhen(true)] out string? renamableName);
}

sealed class RenamableObjectService : GameService, IRenamableObjectService
{
    readonly Dictionary<RenamableObjectType, string> names = [];
    readonly RenamableObjectsUpdatedEvent updated = new();

    public void SetRenamables(IEnumerable<RenamableParam> records)
    {
        names.Clear();
        names[RenamableObjectType.RenamableLuckyTreatDog] =
            Get<ILocalizationService>().Text("names.dog");
        foreach (var record in records) names[record.Renamable] = record.Name;
        Events.SendEvent(updated);
    }

    public void UpdateRenamable(RenamableObjectType renamableId, string renamableName)
    {
        names[renamableId] = renamableName;
        Events.SendEvent(new RenamableNameChangedEvent(renamableId, renamableName));
    }

    public bool TryGetRenamableName(RenamableObjectType renamableId, [NotNullWhen(true)] out string? renamableName) =>
        names.TryGetValue(renamableId, out renamableName);
}
