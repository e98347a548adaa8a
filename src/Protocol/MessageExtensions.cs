using System.Diagnostics.CodeAnalysis;
using Google.Protobuf.Collections;

namespace Kestrel.Tidewood.Protocol;

public static class RepeatedFieldExtensions
{
    /// <summary>-1 if no element matches.</summary>
    public static int FindIndex<T>(this RepeatedField<T> field, Predicate<T> predicate)
    {
        for (var i = 0; i < field.Count; i++)
            if (predicate(field[i])) return i;
        return -1;
    }

    /// <summary>Sorts in place. Equal elements keep their order.</summary>
    public static void Sort<T>(this RepeatedField<T> field, Comparison<T> comparison)
    {
        var sorted = field.Order(Comparer<T>.Create(comparison)).ToList();
        for (var i = 0; i < sorted.Count; i++) field[i] = sorted[i];
    }
}

public static class GuildInvitationStateExtensions
{
    /// <summary>The guild has invited the player, who may still join.</summary>
    public static bool IsInvitation(this GuildInvitationState state) => state
        is GuildInvitationState.GuildJoinChat or GuildInvitationState.GuildJoinApplication
        or GuildInvitationState.GuildJoin;
}

public static class GuildProjectParamExtensions
{
    public static bool IsRunning(this GuildProjectParam project) => project.Activation is { Running: true };

    public static bool IsQueued(this GuildProjectParam project) => project.Activation is { EndTime: 0 };

    public static int DifficultyLevel(this GuildProjectParam project) => project.Activation?.DifficultyLevel ?? 1;

    /// <summary>What a client stores to remember that its player has seen this run of the project.</summary>
    public static string GetSaveStringValue(this GuildProjectParam project) =>
        project.Activation is { } run ? FormattableString.Invariant($"{project.BalancingId}-{run.EndTime}") : "";

    public static bool TryGetGuildProjectTasks(
        this GuildProjectParam project, [NotNullWhen(true)] out IReadOnlyList<GuildProjectTaskParam>? tasks)
    {
        tasks = project.Activation is { Task.Count: > 0 } run ? run.Task : null;
        return tasks is not null;
    }
}
