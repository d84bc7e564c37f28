# Gives a recorded voice another throat, pitch and pace.
form Shift
    sentence from
    sentence to
    real formant 1
    real pitch 205
    real range 1.35
    real duration 1
endform
Read from file: from$
Change gender: 75, 600, formant, pitch, range, duration
Save as WAV file: to$
