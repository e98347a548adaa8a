using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

/// <summary>
/// One reward after the other in the sun. A click, Enter, Space or Escape ends a reward's entrance; the next one leads
/// on.
/// </summary>
public sealed class RewardCelebrationStepDialog : View<bool>, IClickable
{
    /// <summary>Seconds after a step's start or skip in which presses don't count.</summary>
    const float DoubleTapProtection = .2f;

    readonly RewardStage stage = new() { Active = false };
    readonly Confetti confetti = new();
    IReadOnlyList<RewardCelebrationData> rewards = [];
    double lockedUntil = double.PositiveInfinity;
    int next;

    public RewardCelebrationStepDialog()
    {
        BlocksPointer = true;
        Children = [stage, confetti];
    }

    /// <summary>The icon of what the rewards come out of, such as a chest. It bursts before the first one.</summary>
    public string SourceIcon { get; init; } = "gift";

    /// <summary>Its name. Without it, nobody knows what the rewards are for.</summary>
    public LocalizerParams? SourceName { init => stage.SourceName = value; }

    /// <summary>Not even while it still opens: Escape leads on, it never drops the rewards that are to come.</summary>
    public override bool ClosesOnBackgroundTap => false;

    public void StartRewardCelebration(IReadOnlyList<RewardCelebrationData> entries)
    {
        rewards = entries;
        next = 0;
    }

    public void OnClick(PointerEvent pointer) => Press();

    public override void OnEscape() => Press();

    protected override void OnStarted() => InBackground(async () =>
    {
        await Shown;
        if (Ended.IsCompleted) return;
        stage.Active = true;
        ShowCurrentReward();
    });

    protected override void OnEnabled() => UntilOff(this.OnKey(UiInput.NextWords, Press));

    void Press()
    {
        if (Stage.Loop.Now >= lockedUntil && !Ended.IsCompleted) ShowCurrentReward();
    }

    void ShowCurrentReward()
    {
        lockedUntil = Stage.Loop.Now + DoubleTapProtection;
        if (stage.IsEntering) stage.Skip();
        else if (next < rewards.Count) ShowReward(next++);
        else
        {
            stage.Leave();
            Complete(true);
        }
    }

    void ShowReward(int index)
    {
        var left = rewards.Count - index - 1;
        var entrance = stage.Show(rewards[index], left, index == 0 ? SourceIcon : "");
        if (left == 0) entrance?.OnEnd(() => InBackground(confetti.PopAsync));
    }
}
