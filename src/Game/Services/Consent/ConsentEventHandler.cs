using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Game.Services.Consent;

/// <summary>Turns the changes that a platform reports, on any thread, into one event a second at most.</summary>
sealed class ConsentEventHandler(IEventsDispatcher events, IConsentManagementService consent) : IUpdateCallback
{
    bool hasConsentChanged;

    public void ScheduleConsentChangedHandling() => Volatile.Write(ref hasConsentChanged, true);

    public void OnUpdate(float deltaTime)
    {
        if (Interlocked.Exchange(ref hasConsentChanged, false)) Guard.InBackground(HandleConsentChangedAsync);
    }

    async Task HandleConsentChangedAsync()
    {
        try
        {
            await consent.ShowNativeConsentOnlyIfNeededAsync();
        }
        finally
        {
            events.SendEvent(new ConsentSettingsUpdatedEvent());
        }
    }
}
