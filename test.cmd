@echo off
rem Builds everything and runs all tests. The last line tells the result, and so does the exit code.
setlocal
cd /d "%~dp0"
set DOTNET_CLI_TELEMETRY_OPTOUT=1
set DOTNET_NOLOGO=1
set MSBUILDDISABLENODEREUSE=1

where dotnet >nul 2>nul || (echo The .NET 10 SDK is missing.& echo 0 passed, 1 failed& exit /b 1)
dotnet build LastCamp.slnx -c Release --nologo -v quiet || (echo 0 passed, 1 failed& exit /b 1)

powershell -NoProfile -Command ^
  "$passed = 0; $failed = 0;" ^
  "dotnet test LastCamp.slnx -c Release --no-build --nologo | ForEach-Object {" ^
  "  $_; if ($_ -match 'Failed: *(\d+), Passed: *(\d+)') { $failed += [int]$Matches[1]; $passed += [int]$Matches[2] } };" ^
  "if ($LASTEXITCODE -ne 0 -and $failed -eq 0) { $failed = 1 };" ^
  "\"$passed passed, $failed failed\"; exit [int]($failed -gt 0)"
exit /b %ERRORLEVEL%
