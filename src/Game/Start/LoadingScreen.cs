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
    readonly LoadingProgress progress;
    readonly Localizer percentage = new() { Style = TextStyles.On(Palette.Orange, 27) };
    readonly ProgressBar bar = new() { Width = 840, Height = 45 };
    readonly Localizer step = new() { Style = TextStyles.On(Palette.Blue, 30) };
    readonly CopyLabel player = new() { Align = Align.End, Margin = 30 };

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
                    new IslandPicture { Width = 820, Height = 820, AlignX = Align.Center, Margin = new(0, -120, 0, -175) },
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

    /// <summary>Lets the world be drawn once unseen: that takes long, and the screen shall fade smoothly.</summary>
    public Task FinishAsync()
    {
        isDone = true;
        return Stage.Loop.EndOfFrame();
    }

    /// <summary>It is there from the first frame on.</summary>
    protected override Task ShowAsync() => Task.CompletedTask;

    protected override Task HideAsync() => Tween.Fade(this, 0, .35f).Ended;

    protected override void OnStarted()
    {
        Listen<UiStackCategoryIsUseEvent>(_ => StepAside());
        Listen<UiStackCategoryNotIsUseAnymoreEvent>(_ => StepAside());
        Watch(progress.Step, name => step.Shows = name == "" ? null : LocalizerParams.CreateText(name));
        Watch(progress.Share, share => (bar.Share, percentage.Shows) = (share, LocalizerParams.CreatePercentage(share)));
        Watch(Get<ILoginService>().PlayerId, id => player.Text = id == 0 ? "" : $"Id: {id}");
    }

    /// <summary>Whatever asks the player something on the way in must be seen.</summary>
    void StepAside()
    {
        var views = Get<IUiStackingService>();
        Opacity = views.IsCategoryInUse(UiStackingCategory.Dialog) || views.IsCategoryInUse(UiStackingCategory.Tutorial) ? 0 : 1;
    }
}
