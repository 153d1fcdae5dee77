@echo off
cd /d "%~dp0"
node tools/command.mjs start
if errorlevel 1 pause
