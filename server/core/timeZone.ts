// The stores stand in the Netherlands: every date that the server words is Dutch time, whatever the machine says.
process.env.TZ = 'Europe/Amsterdam';
