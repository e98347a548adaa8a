namespace Kestrel.Tidewood.Game.Core.Application;

/// <summary>Selects the text of an error dialog's button.</summary>
public enum ErrorType { Retry, Reconnect, Exit }

/// <param name="ShouldCloseOnConfirm">Matters only to the fallback dialog.</param>
public readonly record struct ErrorDialogProperties(string Message, bool ShouldCloseOnConfirm, ErrorType ErrorType);

/// <summary>Error dialogs that work with and without localization. Nothing here throws.</summary>
public interface IGameErrorService
{
    /// <summary>Ends when the player has confirmed. The retry or reconnect is the caller's next step.</summary>
    Task OnNormalErrorAsync(ErrorDialogProperties errorDialogProperties);

    /// <summary>Ends when the dialog has closed.</summary>
    Task OnUserBannedErrorAsync(long playerId);

    /// <summary>Logs the exception for <typeparamref name="TCaller"/>, shows it, and quits once it is read.</summary>
    void OnFatalException<TCaller>(Exception exception, string additionalMessage = "");
}
