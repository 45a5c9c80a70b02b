#pragma once

class FunctionCall;

// Enters every player's complete trophies on their board, where they stay after the achievements are reset.
void enterTrophies(const FunctionCall& call);
