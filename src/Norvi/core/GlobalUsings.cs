// What every file sees, in every area.
global using Norvi.app.events;
global using Norvi.app.events.debug;
global using Norvi.app.events.input;
global using Norvi.app.events.splash;
global using Norvi.app.events.system;
global using Norvi.app.events.test;
global using Norvi.app.events.userpreferences;
global using Norvi.app.system;
global using Norvi.Engine;
global using Norvi.Plugins.WebGL;
global using Norvi.shared.core;
global using Norvi.shared.models;
global using Norvi.util;
global using Norvi.util.device;
global using Norvi.util.diagnostics;
global using Norvi.util.eventsystem;
global using Norvi.util.fonts;
global using Norvi.util.framerate;
global using Norvi.util.generic;
global using Norvi.util.io;
global using Norvi.util.json;
global using Norvi.util.logging;
global using Norvi.util.sqlite;
global using Norvi.util.tasks;
global using Norvi.util.timer;
global using Norvi.util.web;
// The languages' faces; the engine has its own list of those it ships, under the same numbers.
global using FontFace = Norvi.shared.models.FontFace;
