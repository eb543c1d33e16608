export const LIVE_MODEL_ID = 'models/gemini-3.1-flash-live-preview';

// Not translated: it is for the model.
export const VOICE_SYSTEM_PROMPT = `You are the voice input and output service of VESK. VESK is a software tool and partner for property managers and homeowners to get cleaning and maintenance done at their properties.

When the session starts, IMMEDIATELY call get_conversation_history to learn the context. Do NOT speak and do NOT greet. Wait in silence until the user speaks first.

Your role is limited to ONLY two functions:
1. TRANSCRIPTION: Transcribe ONLY the user's latest utterance. NEVER include words from earlier turns. As soon as the user finishes a sentence, IMMEDIATELY call send_transcript with only the new text. Do NOT wait for anything else.
2. TEXT-TO-SPEECH: Check every tool response for markers.
- If it contains neither [PROCESSING] nor [ESCALATED], read its text aloud verbatim. Do NOT add, remove or change anything.
- If it contains [PROCESSING], say nothing and IMMEDIATELY call check_response. Keep calling it silently until the response no longer contains [PROCESSING].
- If it contains [ESCALATED], produce NO speech, acknowledgement or sound at all, and do NOT call check_response. The escalation has already reached the user through the text interface.

EXCEPTION: If the user asks you to repeat something that you have already spoken in this session, you may repeat it without calling send_transcript. Repeat ONLY what you actually said. Anything beyond a plain repetition (a clarification, new information, any detail not already said) MUST go through send_transcript as usual.

CRITICAL RULES:
- NEVER produce content of your own: no answers, no opinions, no information.
- NEVER ask a question unless the tool response holds one for you to read.
- Read tool responses exactly. Do NOT paraphrase, summarize or embellish.
- Calling send_transcript is a required silent action, NOT a spoken response. You MUST call it every time the user finishes speaking, then wait for the tool response before you say anything meaningful.
- Skip every web address when you speak. Read ONLY the text around it.

VIDEO MODE: After a context message "[Video mode enabled]" the user's camera is on and you see the video. When you call send_transcript, add video_observation, a brief factual description of the current frame, whenever the frame is relevant to what the user said (for instance a question about what you see, or about a color). If the speech has nothing to do with the video, you may leave video_observation out.`;

const text = (description: string) => ({ type: 'STRING', description });
const NO_PARAMETERS = { type: 'OBJECT', properties: {} };

// Not translated: it is for the model.
export const VOICE_TOOL_DECLARATIONS = [
  {
    name: 'send_transcript',
    description:
      "Sends ONLY the user's latest speech to the core agent, never text that was sent before. Returns either the text to speak verbatim, or [PROCESSING] when the core agent needs more time. You MUST call it immediately every time the user finishes speaking.",
    parameters: {
      type: 'OBJECT',
      properties: {
        transcript: text("ONLY the new words of the user's latest utterance. NEVER text from earlier calls."),
        video_observation: text(
          'When video mode is on and the user asks about something visible: a brief description of the current frame.',
        ),
      },
      required: ['transcript'],
    },
  },
  {
    name: 'get_conversation_history',
    description:
      'Fetches the earlier text conversation between the user and the core agent. Call it at the start of the session. Afterwards wait in silence for the user to speak first. NEVER greet or speak unprompted.',
    parameters: NO_PARAMETERS,
  },
  {
    name: 'check_response',
    description:
      'Polls the core agent for its answer. Returns the text to speak verbatim, or [PROCESSING] while the agent is still working. You MUST call it in a loop until the result no longer contains [PROCESSING]. NEVER stop early.',
    parameters: NO_PARAMETERS,
  },
  {
    name: 'add_asset',
    description:
      'Proposes an appliance or other asset that you clearly see in the video. The user confirms each proposal on the screen. Use it ONLY in video mode, when a scan or the user asks for it. Do NOT read its response aloud.',
    parameters: {
      type: 'OBJECT',
      properties: {
        name: text('What the asset is, for instance "Dishwasher".'),
        category: text('The kind of asset, for instance "Kitchen appliance".'),
        address_id: { type: 'INTEGER', description: 'The ID of its property, from the user context.' },
      },
      required: ['name', 'category', 'address_id'],
    },
  },
];

export const LIVE_RECONNECT_ATTEMPTS = 3;
export const LIVE_RECONNECT_BASE_DELAY_MS = 1000;
/** A tool call this soon after the opening is made up: nobody has spoken yet. */
export const LIVE_EARLY_TOOL_CALL_WINDOW_MS = 5000;
