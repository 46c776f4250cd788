using System.Reflection;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;
using Velmora.Server.Changes;
using Velmora.Server.Players;

namespace Velmora.Server.GraphQl;

/// <summary>Marks a class whose methods answer fields. It is found by itself and gets its services through the constructor.</summary>
interface IOperations;

/// <summary>
/// Answers one field, named "group.field". The method takes whatever it needs: the <see cref="Player"/> who asks,
/// the request's headers, the field itself, and the field's arguments by their names. It must leave the player as is,
/// unless it takes the <see cref="Transaction"/>: then it waits its turn among the changes.
/// The field "*" stands for all others of its group.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
class QueryAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>Also for those who aren't signed in.</summary>
    public bool Anyone { get; init; }
}

/// <summary>Like a query, but it always runs in a transaction, which is stored together with the answer.</summary>
sealed class MutationAttribute(string name) : QueryAttribute(name);

sealed class Operation(object group, MethodInfo method, QueryAttribute mark)
{
    readonly MethodInvoker _call = MethodInvoker.Create(method);
    readonly ParameterInfo[] _parameters = method.GetParameters();

    public bool ForAnyone => mark.Anyone;
    public bool Changes => mark is MutationAttribute;
    public bool NeedsTransaction { get; } = mark is MutationAttribute || method.GetParameters().Any(p => p.ParameterType == typeof(Transaction));

    public object? Run(Field field, JsonObject? variables, IHeaderDictionary headers, Player? player, Transaction? transaction) =>
        _call.Invoke(group, [.. _parameters.Select(p =>
            p.ParameterType == typeof(Player) ? player
            : p.ParameterType == typeof(Transaction) ? transaction
            : p.ParameterType == typeof(IHeaderDictionary) ? headers
            : p.ParameterType == typeof(Field) ? field
            : Value(p, field.Arguments.GetValueOrDefault(p.Name!), variables))]);

    static object? Value(ParameterInfo parameter, Argument? argument, JsonObject? variables) =>
        Input.Read(parameter.Name!, parameter.ParameterType, argument, variables)
        ?? (parameter.HasDefaultValue ? parameter.DefaultValue : throw new Refusal($"\"{parameter.Name}\" is missing."));
}
