using System.Reflection;
using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>The handlers of all commands. Clients reach them through a socket, simulated people directly.</summary>
sealed class Handlers(ServerOptions options, Features features, Players players, Ledger ledger)
{
    Dictionary<CommandCode, Handler> ByCode => field ??= features.MethodsWith<CommandAttribute>()
        .Where(found => options.DeveloperMode || found.Attribute.Code < CommandCode.UndefinedCheat)
        .ToDictionary(found => found.Attribute.Code, found => new Handler(found.Feature, found.Method));

    public bool Has(CommandCode code) => ByCode.ContainsKey(code);

    /// <summary>
    /// Lets a player without a client act, under all rules of the command. A refusal undoes only this command and
    /// returns null. The answer lists no items: read the inventory.
    /// </summary>
    public TResponse? TryAct<TResponse>(Player player, IRequest<TResponse> request)
        where TResponse : class, IMessage<TResponse>, new()
    {
        IMessage? response = null;
        try
        {
            ledger.Step(() => response = Run(player, request));
            return (TResponse)response!;
        }
        catch (Refused)
        {
            return null;
        }
    }

    /// <summary>Runs the handler and the listeners to its facts, within the running step.</summary>
    public IMessage Run(Player player, IMessage request)
    {
        var command = Commands.Of(request.GetType());
        if (!ByCode.TryGetValue(command.Code, out var handler))
            throw new Refused(StatusCode.CommandFailed);
        IMessage response = null!;
        ledger.Apart(() =>
        {
            response = handler.Run(player, request);
            // Developer commands move timers, and what they end expires at once.
            if (command.IsForDevelopers && players.Exists(player.Id))
                players.CatchUp(player);
        });
        return response;
    }

    sealed class Handler(Feature feature, MethodInfo method)
    {
        readonly MethodInvoker invoker = MethodInvoker.Create(method);

        public IMessage Run(Player player, IMessage request) => (IMessage)invoker.Invoke(feature, player, request)!;
    }
}
