namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A component of a <see cref="Pressable"/> that has a say in whether a press runs the action.</summary>
public interface IPressConfirmation
{
    /// <summary>The button stays locked until the answer is there.</summary>
    Task<bool> ConfirmAsync();
}
