global using Norvi.Engine;
global using Norvi.shared.models;
global using Norvi.util;
// The languages' faces; the engine has its own list of those it ships, under the same numbers.
global using FontFace = Norvi.shared.models.FontFace;
