using Norvi.util.webapi.controllers;

namespace Norvi.util.webapi.core;

/// <summary>Called with a request that has ended in whatever way.</summary>
public delegate Task RequestFinishedCallback<in TRequest>(TRequest request);

public delegate void ResultCallback<TRequest, TResponse>(WebRequestController sender, Result<TRequest, TResponse> result)
    where TRequest : class
    where TResponse : class;
