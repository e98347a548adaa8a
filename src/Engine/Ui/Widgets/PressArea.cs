namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Runs its action when pressed. It has no look of its own: put a card or a picture into it.</summary>
public class PressArea : Pressable
{
    public Action Action
    {
        set => ActionAsync = () =>
        {
            value();
            return Task.CompletedTask;
        };
    }

    /// <summary>Off, it doesn't react, as if its content lay there alone. Buttons in that go on working.</summary>
    public bool IsOn { get; set; } = true;

    public Func<Task> ActionAsync { get; set; } = () => Task.CompletedTask;

    protected override Task RunAsync() => ActionAsync();
}
