@echo off
rem Builds the game and starts it.
setlocal
cd /d "%~dp0"
set DOTNET_CLI_TELEMETRY_OPTOUT=1
set DOTNET_NOLOGO=1

where dotnet >nul 2>nul || (echo The .NET 10 SDK is missing.& exit /b 1)
echo Building the game. The first time takes a few minutes, later only what has changed.
dotnet msbuild src\Client -restore -nologo -v:quiet -p:Configuration=Release || (echo The build failed.& exit /b 1)
dotnet src\Client\bin\Release\net10.0\LastCamp.dll %*
exit /b %ERRORLEVEL%
