using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>What a player looks at until the island is there.</summary>
sealed class LoadingScreen : View<bool>
{
    /// <summary>That bar and number take to reach a new value.</summary>
    const float ProgressAnimationSeconds = 1;

    readonly LoadingProgress progress;
    readonly Localizer percentage = new() { Style = TextStyles.On(Palette.Orange, 27) };
    readonly ProgressBar bar = new() { Width = 840, Height = 45, Seconds = 0 };
    readonly Localizer step = new() { Style = TextStyles.On(Palette.Blue, 30) };
    readonly CopyLabel player = new() { Align = Align.End, Margin = 30 };

    Tween? progressTween;
    bool isDone;

    public LoadingScreen(LoadingProgress progress, Version version)
    {
        this.progress = progress;
        bar.Add(percentage);
        Children =
        [
            new Panel { Style = new(Palette.Sea, 0) { Outline = 0, Shadow = 0 } },
            new Column
            {
                Align = Align.Center, Spacing = 18,
                Children =
                [
                    new IslandPicture
                    {
                        Width = 820, Height = 820, AlignX = Align.Center, Margin = new(0, -120, 0, -175),
                    },
                    new Label { Text = "Tidewood", Style = TextStyles.On(Palette.Blue, 165) },
                    new Panel { Style = Plates.Pill, Padding = 9, AlignX = Align.Center, Children = [bar] },
                    step,
                ],
            },
            new CopyLabel { Text = $"Version: {version}", AlignX = Align.Start, AlignY = Align.End, Margin = 30 },
            player,
        ];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.LoadingScreen;

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    public override bool HidesDialogsBehind => false;

    public override bool HidesWorld => Opacity == 1 && !isDone;

    /// <summary>
    /// Counts up to the end within the delay. The world is drawn unseen meanwhile: its first frame takes long, and the
    /// screen shall fade smoothly.
    /// </summary>
    public async Task FinishAsync(float hideDelay)
    {
        isDone = true;
        AnimateProgress(1, hideDelay);
        await Stage.Loop.Delay(hideDelay);
        await Stage.Loop.EndOfFrame();
    }

    /// <summary>It is there from the first frame on.</summary>
    protected override Task ShowAsync() => Task.CompletedTask;

    protected override Task HideAsync() => Tween.Fade(this, 0, .35f).Ended;

    protected override void OnStarted()
    {
        Listen<UiStackCategoryIsUseEvent>(_ => StepAside());
        Listen<UiStackCategoryNotIsUseAnymoreEvent>(_ => StepAside());
        Watch(progress.Step, name => step.Shows = name == "" ? null : LocalizerParams.CreateText(name));
        Watch(progress.Share, share => AnimateProgress(share, ProgressAnimationSeconds));
        Watch(Get<ILoginService>().PlayerId, id => player.Text = id == 0 ? "" : $"Id: {id}");
    }

    /// <summary>One value drives bar and number, so that they always agree.</summary>
    void AnimateProgress(float target, float seconds)
    {
        progressTween?.Kill();
        progressTween = Tween.Value(this, bar.Share, target, seconds, share =>
        {
            bar.Share = share;
            percentage.Shows = LocalizerParams.CreatePercentage(share);
        });
    }

    /// <summary>Whatever asks the player something on the way in must be seen.</summary>
    void StepAside()
    {
        var views = Get<IUiStackingService>();
        var isAsking = views.IsCategoryInUse(UiStackingCategory.Dialog)
            || views.IsCategoryInUse(UiStackingCategory.Tutorial);
        Opacity = isAsking ? 0 : 1;
    }
}
