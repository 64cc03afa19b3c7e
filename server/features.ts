// Every file that answers actions, one line each.
