/*
 * Lets the player step or click to a difficulty and reports it through the callbacks in the data.
 * The buttons and the stars all end in Choose, which keeps the level, relights the stars and then
 * tells the caller. Setup supplies the limits and callbacks; before it the callbacks are null and
 * a choice is shown but not reported.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <param name="MaxUnlockedDifficulty">Only places the padlocks: the player may step beyond it.</param>
public readonly record struct GuildProjectDifficultyButtonsData(
    int MinDifficulty, int MaxUnlockedDifficulty, int CurrentDifficulty,
    Action<int>? Increment, Action<int>? Decrement, Action<int>? SetDifficulty);

/// <summary>Chooses a number of stars with a minus and a plus, or by a click on a star.</summary>
public sealed class GuildProjectDifficultyIncrementDecrementButtons : Row
{
    readonly GuildProjectDifficultyDisplay display = new(size: 63);
    GuildProjectDifficultyButtonsData data;
    int difficulty;

    public GuildProjectDifficultyIncrementDecrementButtons()
    {
        Spacing = 15;
        Children =
        [
            new SignButton(SignShape.Minus, Palette.Blue) { AlignY = Align.Center, Action = Decrement },
            display,
            new SignButton(SignShape.Plus, Palette.Blue) { AlignY = Align.Center, Action = Increment },
        ];
        display.Setup(OnDifficultyClicked);
    }

    /// <summary>
    /// Invokes no callback, so a caller may set up again from inside one without starting a loop.
    /// </summary>
    public void Setup(GuildProjectDifficultyButtonsData newData)
    {
        data = newData;
        difficulty = data.CurrentDifficulty;
        display.SetDifficultyWithLockedState(difficulty, data.MaxUnlockedDifficulty);
    }

    public void Increment()
    {
        // The limit is the number of stars: with 5 of them, 4 goes to 5, and at 5 nothing happens
        // and nobody is told.
        if (difficulty != display.MaxAvailableDifficulty)
            Choose(Math.Min(difficulty + 1, display.MaxAvailableDifficulty), data.Increment);
    }

    public void Decrement()
    {
        if (difficulty != data.MinDifficulty) Choose(Math.Max(difficulty - 1, data.MinDifficulty), data.Decrement);
    }

    /// <summary>
    /// Unlike a button at its limit, a click on the level already chosen still invokes the
    /// callback.
    /// </summary>
    public void OnDifficultyClicked(int level) => Choose(level, data.SetDifficulty);

    void Choose(int level, Action<int>? tell)
    {
        // Stored before the callback runs, so that a Setup made by the callback has the last word.
        difficulty = level;
        display.SetSelectedDifficulty(level);
        tell?.Invoke(level);
    }
}
