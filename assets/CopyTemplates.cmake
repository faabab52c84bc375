# Makes the folder TO hold the templates below FROM, and nothing else.
file(REMOVE_RECURSE ${TO})
file(COPY ${FROM}/ DESTINATION ${TO} FILES_MATCHING PATTERN *.ui)
