// Helpers for the tools that make pictures and sounds with other programs.
#pragma once
#include <functional>
#include <string>
#include <vector>

// Runs a program to its end. What it complained about is thrown as a Failure.
void Run(std::vector<std::string> arguments);

// Calls work(0) to work(count - 1), as many at a time as there are processors. All failures are thrown together.
void ForEach(std::size_t count, std::function<void(std::size_t)> const& work);

std::string ReadFile(std::string const& path);

// The parts between the separators; empty ones are left out.
std::vector<std::string> Split(std::string const& text, char separator);

float ToNumber(std::string const& text);
