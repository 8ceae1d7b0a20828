global using Norvi.Engine;
global using Norvi.shared.models;
global using Norvi.util;
