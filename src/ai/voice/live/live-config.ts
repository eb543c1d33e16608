import type { LiveConnectConfig } from '@google/genai';
import { VOICE_SYSTEM_PROMPT, VOICE_TOOL_DECLARATIONS } from './live-instructions';

const SPEAKING = { responseModalities: ['AUDIO'], thinkingConfig: { thinkingBudget: 0 } };

const LISTENING = {
  realtimeInputConfig: {
    automaticActivityDetection: {
      startOfSpeechSensitivity: 'START_SENSITIVITY_HIGH',
      endOfSpeechSensitivity: 'END_SENSITIVITY_LOW',
      silenceDurationMs: 1000,
    },
  },
  inputAudioTranscription: {},
  outputAudioTranscription: {},
};

/** The token carries the session's instructions and tools. */
export function buildLiveTokenConfig(): object {
  const functionDeclarations = VOICE_TOOL_DECLARATIONS.map((tool) => ({ ...tool, behavior: 'BLOCKING' }));
  return {
    systemInstruction: { parts: [{ text: VOICE_SYSTEM_PROMPT }] },
    tools: [{ functionDeclarations }],
    generationConfig: SPEAKING,
    ...LISTENING,
  };
}

export function buildLiveConnectConfig(handle: string | undefined): LiveConnectConfig {
  // Plain texts in place of the client's enums, which would bring all of its code with them.
  return { ...SPEAKING, ...LISTENING, sessionResumption: handle ? { handle } : {} } as LiveConnectConfig;
}
