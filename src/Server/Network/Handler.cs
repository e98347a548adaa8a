using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Collections;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Runs one command, seen without the types of its messages.</summary>
abstract class Handler
{
    public abstract ByteString Run(Player player, ByteString request);

    /// <summary>A former answer, with the item totals of today.</summary>
    public abstract ByteString Renew(Player player, ByteString response);

    public static Handler Of(Feature feature, MethodInfo method)
    {
        var (request, response) = (method.GetParameters()[1].ParameterType, method.ReturnType);
        var run = method.CreateDelegate(typeof(Func<,,>).MakeGenericType(typeof(Player), request, response), feature);
        return (Handler)Activator.CreateInstance(typeof(Handler<,>).MakeGenericType(request, response), run)!;
    }
}

sealed class Handler<TRequest, TResponse>(Func<Player, TRequest, TResponse> run) : Handler
    where TRequest : IRequest<TResponse>, new()
    where TResponse : IMessage<TResponse>, new()
{
    /// <summary>By its name, a list of totals: the answer tells all amounts that have changed.</summary>
    static readonly Func<TResponse, RepeatedField<ItemParam>>? Items = typeof(TResponse).GetProperty("Item")
        is { } property && property.PropertyType == typeof(RepeatedField<ItemParam>)
        ? property.GetMethod!.CreateDelegate<Func<TResponse, RepeatedField<ItemParam>>>() : null;

    public override ByteString Run(Player player, ByteString request)
    {
        var response = run(player, Wire.Read<TRequest>(request));
        if (Items?.Invoke(response) is { } items)
        {
            var untold = player.Inventory.TakeUntold();
            // A complete inventory is there already.
            if (items.Count == 0)
                items.Add(untold.Select(item => item.ToParam()));
        }
        return response.ToByteString();
    }

    public override ByteString Renew(Player player, ByteString response)
    {
        if (Items is null)
            return response;
        var renewed = Wire.Read<TResponse>(response);
        foreach (var item in Items(renewed))
            item.Amount = player.Inventory.Amount(item.ToItemId());
        return renewed.ToByteString();
    }
}
