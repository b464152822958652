namespace LastCamp.Game.Core;

/// <summary>
/// Marks what a program knows of one battle only. All of it is forgotten when the battle is left, and whoever asks then gets it fresh: so the
/// next battle is as the first.
/// </summary>
public interface IOfOneBattle;
