@echo off
rem Opens a camp: a server where players meet.
setlocal
cd /d "%~dp0"
set DOTNET_CLI_TELEMETRY_OPTOUT=1
set DOTNET_NOLOGO=1

where dotnet >nul 2>nul || (echo The .NET 10 SDK is missing.& exit /b 1)
echo Building the game. The first time takes a few minutes, later only what has changed.
dotnet msbuild src\Service -restore -nologo -v:quiet -p:Configuration=Release || (echo The build failed.& exit /b 1)
dotnet src\Service\bin\Release\net10.0\LastCamp.Service.dll %*
exit /b %ERRORLEVEL%
