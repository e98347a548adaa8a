namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>For buttons that cost dearly: the first press only asks for a second one.</summary>
/// <param name="IsWanted">Whether the player wants to be asked.</param>
/// <param name="Ask">Tells the player beside the button.</param>
public sealed record SecondPress(Func<bool> IsWanted, Action<UiNode> Ask)
{
    /// <summary>
    /// Seconds that the button is deaf after the first press, so that a quick double click spends nothing.
    /// </summary>
    public float Pause { get; init; } = .35f;

    /// <summary>Seconds after that in which the second press counts.</summary>
    public float Patience { get; init; } = 3;
}
