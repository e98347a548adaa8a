using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>
/// What a player does with one feature. A new feature is a new habit in <see cref="HabitList"/>, and every long test
/// plays it from then on.
/// </summary>
interface IHabit
{
    /// <summary>Does one thing, if there is one to do now. Answers whether it did.</summary>
    bool Act(Islander player);

    /// <summary>The goods that it waits for, the most urgent first: how many shall lie in the storage.</summary>
    IEnumerable<ItemTransaction> Wants(Islander player) => [];
}
