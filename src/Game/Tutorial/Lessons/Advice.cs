using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>What is said about one step.</summary>
/// <param name="Text">Of the tutorial's texts.</param>
/// <param name="Subject">The key of a name, for {0}.</param>
/// <param name="Good">The same of what the subject lacks, for {1}.</param>
/// <param name="Amount">How much of that, for {2}.</param>
public sealed record Advice(string Text, string Subject = "", string Good = "", long Amount = 0)
{
    internal IReadOnlyList<LocalizerParams> Placeholders =>
        Subject == "" ? []
        : Good == "" ? [LocalizerParams.CreateText(Subject)]
        : [LocalizerParams.CreateText(Subject), LocalizerParams.CreateText(Good, Amount), Amount];
}
