using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Names;

public sealed record RenamableNameChangedEvent(RenamableObjectType RenamableId, string NewName) : IGameEvent;

/// <summary>A game state has replaced all names, or another language those that nobody has given.</summary>
public sealed record RenamableObjectsUpdatedEvent : IGameEvent;

/// <summary>The names that the player gave to things on the island, such as the dog.</summary>
public interface IRenamableObjectService
{
    /// <summary>
    /// Replaces every name. What the records leave out has its default, in the language of the moment.
    /// </summary>
    void SetRenamables(IEnumerable<RenamableParam> records);

    void UpdateRenamable(RenamableObjectType renamableId, string renamableName);

    /// <summary>False for everything before the first game state.</summary>
    bool TryGetRenamableName(RenamableObjectType renamableId, [NotNullWhen(true)] out string? renamableName);
}

sealed class RenamableObjectService : GameService, IRenamableObjectService
{
    /// <summary>Null for what was never named.</summary>
    readonly Dictionary<RenamableObjectType, string?> names = [];
    readonly RenamableObjectsUpdatedEvent updated = new();

    public void SetRenamables(IEnumerable<RenamableParam> records)
    {
        names.Clear();
        names[RenamableObjectType.RenamableLuckyTreatDog] = null;
        foreach (var record in records) names[record.Renamable] = record.Name;
        Events.SendEvent(updated);
    }

    public void UpdateRenamable(RenamableObjectType renamableId, string renamableName)
    {
        names[renamableId] = renamableName;
        Events.SendEvent(new RenamableNameChangedEvent(renamableId, renamableName));
    }

    public bool TryGetRenamableName(RenamableObjectType renamableId, [NotNullWhen(true)] out string? renamableName)
    {
        renamableName = names.TryGetValue(renamableId, out var given)
            ? given ?? Get<ILocalizationService>().Text("names.dog")
            : null;
        return renamableName is not null;
    }

    protected override void Initialize() =>
        Get<ILocalizationService>().Language.Watch(_ => Events.SendEvent(updated));
}
